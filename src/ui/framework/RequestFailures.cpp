// Shows the player why a request to the server has failed, and says when the player may be asked to choose
// between two saved games.

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "engine/ui/Canvas.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/query/QueryManager.h"
#include "service/SaveChoice.h"
#include "ui/framework/SortingOrders.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"

namespace {
const char* TextKey(QueryErrorType type) {
    if (type == QueryErrorType::SecondCopy) return "second_game_copy";
    return type == QueryErrorType::Server ? "server_not_available" : "game_logic_error";
}

Promise<> OpenFailureWindow(QueryErrorType type, const std::string& message, const Json::Map& logParams) {
    const auto closed = Promise<>::Pending();
    const Callback<> onClose{Game::Windows, [closed] { closed.ResolveOnce(); }};
    if (type == QueryErrorType::Network)
        NoConnectionWindow::Of(onClose, logParams);
    else
        InfoWindow::OfError(TextKey(type), message, onClose, logParams);
    return closed;
}

void PutWindowsAt(int order) {
    if (!Game::Windows) return;
    if (auto* canvas = Game::Windows->HOLDER()->Get<Canvas>())
        canvas->SetPlace(SortingLayer::Foreground, order);
}

struct WindowsInFront {
    static inline int count = 0;

    WindowsInFront() {
        if (++count == 1) PutWindowsAt(SortingOrders::Preloader + 1);
    }
    ~WindowsInFront() {
        if (--count == 0) PutWindowsAt(SortingOrders::Windows);
    }
};

/// Opens a window about a failed request, and waits until it is closed. Input is unlocked meanwhile.
Promise<> ShowFailure(QueryErrorType type, const std::string& message, const Json::Map& logParams) {
    const Locker::Suspension free(Game::Locker);
    const WindowsInFront inFront;
    Game::Windows->RemoveAllNewWindowsCreationAvailableLocks(QueryManager::QUERY_MANAGER_WIN_LOCK);
    co_await OpenFailureWindow(type, message, logParams);
}

/// True if the player may be asked now whether to keep the device's saved game or the server's. The choice
/// may load the game again, so it must not interrupt a level.
bool MayAskWhichSave() {
    const PlayfieldView* level = Game::PlayField;
    const bool isOver =
        !level || (level->IsFinished() && level->Stats()->IsWin() && !GameStats::IsWinUnreported());
    // A tutorial that still waits for its window doesn't count, because that window may never open.
    return isOver && !Game::LevelStartPromise.IsPending() && !Screens::IsAnyTutorLeading();
}

const bool KNOWN[] = {
    QueryManager::ShowFailure.Answer(ShowFailure),
    SaveChoice::MayAskPlayer.Answer(MayAskWhichSave),
};
} // namespace
