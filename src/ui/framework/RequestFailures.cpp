// What the player sees of the queue of requests.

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

/// Lifts the windows over the loading screen while a failure is shown, or waits for its turn.
struct WindowsInFront {
    static inline int count = 0;

    WindowsInFront() {
        if (++count == 1) PutWindowsAt(SortingOrders::Preloader + 1);
    }
    ~WindowsInFront() {
        if (--count == 0) PutWindowsAt(SortingOrders::Windows);
    }
};

/// Whoever holds the input, the request that failed included, the player must be able to close this.
Promise<> ShowFailure(QueryErrorType type, const std::string& message, const Json::Map& logParams) {
    const Locker::Suspension free(Game::Locker);
    const WindowsInFront inFront;
    Game::Windows->RemoveAllNewWindowsCreationAvailableLocks(QueryManager::QUERY_MANAGER_WIN_LOCK);
    co_await OpenFailureWindow(type, message, logParams);
}

/// Not over a level, which the choice would end, nor over one that begins. A lost one may still be saved, and
/// a won one has yet to count.
bool MayAskWhichSave() {
    const PlayfieldView* level = Game::PlayField;
    const bool isOver =
        !level || (level->IsFinished() && level->Stats()->IsWin() && !GameStats::IsWinUnreported());
    // A tutorial that only waits for its window doesn't count. It may wait for as long as the player stays in
    // the menu, and the player would go on with an old game.
    return isOver && !Game::LevelStartPromise.IsPending() && !Screens::IsAnyTutorLeading();
}

const bool KNOWN[] = {
    QueryManager::ShowFailure.Answer(ShowFailure),
    SaveChoice::MayAskPlayer.Answer(MayAskWhichSave),
};
} // namespace
