/*
 * Answers questions about the program's shared state and handles the events that concern the whole
 * program. The three functions for a refusal by the server share `_wasSskError`: once it is set,
 * `OnVersionError` and `OnSskError` do nothing more, while `OnBadUid` still raises its event.
 * `Reset` puts the state back to its start values, that flag included.
 */
#include "core/Game.h"

#include "core/BaseTemplates.h"
#include "core/CardCollectionsColorFactory.h"
#include "core/GameLocalization.h"
#include "core/GameLogger.h"
#include "core/HudFactory.h"
#include "core/StorePage.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/draw/Camera.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"

#include <set>

// The constant is there for its initialiser, which registers `Reset` during static initialisation.
static const bool KNOWN = RegisterReset(&Game::Reset);

void Game::ExecuteOnMainThread(std::function<void()> action) {
    RunOnMainThread(std::move(action));
}

bool Game::IsInGame() {
    return HudState == ::HudState::Game;
}

bool Game::IsInMenu() {
    return HudState == ::HudState::Menu && !LevelStartPromise.IsPending();
}

const std::string& Game::Localize(std::string_view key) {
    if (Localization) return Localization->Localize(key);
    // Until there is a localization, the key itself serves as the text. The set keeps a copy
    // because the caller gets a reference, and `key` may view a short-lived string. Adding keys
    // does not move the elements of a `std::set`, so earlier references stay valid.
    static std::set<std::string, std::less<>> keys;
    const auto known = keys.find(key);
    return known != keys.end() ? *known : *keys.emplace(key).first;
}

std::string Game::Localize(std::string_view key, const std::vector<std::string>& parameters) {
    return Localization ? Localization->Localize(key, parameters) : std::string(key);
}

Camera& Game::MainCamera() {
    return Camera::Main();
}

Promise<> Game::WaitActivate() {
    if (IsActive) return Promise<>::Resolved();
    const auto back = Promise<>::Pending();
    // The callback ends its own subscription, which exists only once `Add` has returned. The
    // shared pointer lets the callback reach it later.
    const auto listening = std::make_shared<Subscription>();
    *listening = ApplicationFocus.Add(MainCanvas, [back, listening] {
        listening->End();
        back.ResolveOnce();
    });
    return back;
}

void Game::Quit() {
    LogMessage("Quit");
    Engine::Quit();
}

void Game::UpdateBuild() {
    StorePage::GoToStore();
}

void Game::OnVersionError() {
    if (std::exchange(_wasSskError, true)) return;
    LogWarning("!!!WRONG MOBILE VERSION!!!");
    VersionError.Raise();
    const auto tellOutsideLevels = [] {
        CurrentLevelReactive.Subscribe(MainCanvas, [](::LevelData* level) {
            if (!level) UpdateNeeded.Raise();
        });
    };
    if (IsLoaded) return tellOutsideLevels();
    // While the game loads, the preloader tells the player to update. After a successful load, a window does
    // so.
    GameLoadingPromise.Then(MainCanvas, tellOutsideLevels);
}

void Game::OnSskError() {
    if (_wasSskError) return;
    LogWarning("!!!WRONG SESSION KEY!!!");
    // During loading the report is only logged. The flag stays unset, so that a report after the
    // load still takes effect.
    if (!IsLoaded) return;
    _wasSskError = true;
    // The listener is what quits the program, so without one this function must do it.
    if (!SecondCopyFound.HasListeners()) return Quit();
    SecondCopyFound.Raise();
}

void Game::OnBadUid() {
    _wasSskError = true;
    UnknownAccount.Raise();
}

void Game::TellNoFreeSpace() {
    if (!std::exchange(_toldNoFreeSpace, true)) NoFreeSpace.Raise();
}

void Game::Reset() {
    Alive = WasLevelPlayed = false;
    IsActive = true;
    _wasSskError = _toldNoFreeSpace = false;
    // At the start a load is still to come, so this promise is pending. `AfterLevelStuffPromise`
    // is resolved, because no level has ended whose rewards could be waited for.
    GameLoadingPromise = Promise<>::Pending();
    LevelStartPromise = nullptr;
    AfterLevelStuffPromise = Promise<>::Resolved();
    IsLoaded = false;
    IsDebugConsole = false;
    HudState = ::HudState::Menu;
    GameLocalization::Locale = GameLocalization::DEFAULT;
    CurrentLevelReactive = nullptr;
    User = nullptr;
    TutorController = nullptr;
    DataLoader = nullptr;
    ServiceProvider = nullptr;
    Mobile = nullptr;
    Localization = nullptr;
    Consts = nullptr;
    Network = nullptr;
    Server = nullptr;
    Global = nullptr;
    Settings = nullptr;
    Static = nullptr;
    WindowsQueueController = nullptr;
    AdvertisingController = nullptr;
    ServerDataUpdater = nullptr;
    Checks = nullptr;
    ServerLogs = nullptr;
    GameLogger = nullptr;
    HudChipFactory = IngameGoalsChipFactory = nullptr;
    CardCollectionsColorFactory = nullptr;
    SessionKey.reset();
    // Unlike the services above, the templates get a new object at once, so a reset does not leave
    // this member empty.
    BaseTemplates = Make<::BaseTemplates>();
}
