#include "flow/GameReloader.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/GameEvents.h"
#include "core/GameLogger.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "engine/time/Clock.h"
#include "events/GlobalData.h"
#include "flow/ThisLoad.h"
#include "flow/level/LevelRoad.h"
#include "flow/start/GameEntry.h"
#include "foundation/AssetsManager.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/GameNetwork.h"
#include "net/QueryErrors.h"
#include "net/operations/EventOperations.h"
#include "net/operations/UserOperations.h"
#include "net/query/QueryManager.h"
#include "platform/PlatformMobile.h"
#include "platform/adverts/AdvertisingController.h"
#include "platform/notifications/MobileNotifications.h"
#include "profile/PushesMeanwhile.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/StaticDataUpdater.h"
#include "service/WhenConnected.h"
#include "service/local/LocalServiceProvider.h"
#include "social/SocialNetwork.h"
#include "social/chat/UserChat.h"
#include "social/push/UserSockets.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"

COMPONENT_FIELDS(GameReloader);

namespace {
constexpr const char* TAG = "[Reloader]";
constexpr float RefreshRetrySeconds = 5;
constexpr double LongestOpening = 0.5;
constexpr int MostRefreshFailures = 5;
constexpr int MostPatience = 12; ///< limit for a pause between requests, as a multiple of RefreshRetrySeconds
constexpr float PaymentSeconds = 1; ///< time for paying out an advert's reward

const bool KNOWN[] = {
    Game::Reload.Answer(&GameReloader::Reload),
    Game::GetServerUserInfo.Answer([] { Game::GameReloader->GetServerUserInfo(); }),
    RefreshPlayer.Answer([] { return Game::GameReloader->RefreshNow().WithoutValue(); }),
};

/// Destroys all windows that still exist, because the data that they show is deleted next. Repeats this until
/// there is none, because other code may open a window when one closes.
Promise<> DestroyWindows() {
    for (auto all = Scene::All<AbstractWindow>(); !all.empty(); all = Scene::All<AbstractWindow>()) {
        for (const Ref<AbstractWindow>& window : std::vector<Ref<AbstractWindow>>(all.begin(), all.end()))
            if (window) window->Owner()->DestroyNow();
        co_await Utils::NextFrame();
    }
}

/// Waits until there is a network again, and looks for one every `pause` seconds. If the game is online
/// already, only waits for one pause.
Promise<> WhenOnline(float pause) {
    const ThisLoad load;
    if (pause > 0 && Game::Network->IsOnline())
        co_return co_await load.Step(DelayedCall::UnscaledWait(pause, Game::GameReloader));
    double nextLook = Clock::UnscaledTime() + pause;
    while (Game::Network->IsOffline()) {
        co_await load.Step(Utils::NextFrame());
        if (Clock::UnscaledTime() < nextLook) continue;
        if (GameNetwork::NetworkReachable()) co_return;
        nextLook += pause;
    }
}

/// Waits while push connections are being opened, but for half a second at most. Each of them may call for
/// the player's news, and a single request can then serve them all.
Promise<> WhenLinksAreOpen() {
    const ThisLoad load;
    const double end = Clock::UnscaledTime() + LongestOpening;
    while (Game::User->Sockets->IsOpening() && Clock::UnscaledTime() < end)
        co_await load.Step(Utils::NextFrame());
}

/// Returns the number of moves at the level's start minus the number that is left. Empty in the menu.
std::optional<int> MovesInLevel() {
    if (Game::IsInMenu()) return {};
    return Game::PlayField && Game::PlayField->Stats() ? Game::PlayField->Stats()->MovesSpent() : 0;
}

/// Waits until a running advert has ended, and a second longer. A reload before that could lose the advert's
/// reward.
Promise<> SeeAdvertOut() {
    const ThisLoad load;
    const auto isUnderWay = [] {
        return Game::AdvertisingController && Game::AdvertisingController->IsAdUnderWay();
    };
    if (!isUnderWay()) co_return;
    while (isUnderWay()) co_await load.Step(Utils::NextFrame());
    co_await load.Step(DelayedCall::UnscaledWait(PaymentSeconds, Game::GameReloader));
}
} // namespace

// --- The reload ---

Promise<> GameReloader::Reload(bool needChangeSsk, bool forceReload) {
    if (!Game::IsLoaded || !Game::GameReloader) co_return;
    LogMessage("[Reloader] Start Reload Game");
    if (Game::Mobile->Notifications) Game::Mobile->Notifications->ClearNotifications();
    GameEntry::OnStartReload();
    LevelRoad::DropBoard();
    GameEntry::ShowPreloader(); // covers the game, which no longer works
    if (Game::TutorController)
        Game::TutorController->Dispose(); // before the windows close, or a tutorial could count as seen

    try {
        co_await DrainRequests(forceReload);
        Game::User->Sockets->Dispose();
        Game::WindowsQueueController->Free();
        co_await Game::Windows->CloseAllScreensPromise(TAG, true);
        Game::TutorController = nullptr;
        co_await AssetsManager::Create()->Loader->UnloadAll();
        Game::HUD->Free();
        co_await Utils::NextFrame(5);
        co_await DestroyWindows();
        DisposeData();
    } catch (...) {
        // Loads the game again even if the old one couldn't be closed completely.
        LogException("Tearing the game down", Failure::Current());
    }
    StaticDataUpdater::ForgetCheckedGroups();
    GameEntry::StartLoad(needChangeSsk);
    Game::Locker->ClearAllLocks();
}

Promise<> GameReloader::DrainRequests(bool forceReload) {
    const Keep<QueryManager> queries = MobileServiceProvider::Current()->QueryManager.Get();
    if (!forceReload) {
        const LockHold lock = Locker::Hold(TAG);
        // Open windows still cover the loading screen, so the player sees a spinner above them.
        if (Screens::OpenedWindowsCount() > 0) Screens::ShowSpinner();
        queries->LockNewRequestsQueue();
        co_await queries->WaitForLastAnswers();
        Screens::HideSpinner();
    }
    queries->Invalidate();
}

void GameReloader::DisposeData() {
    EventController::TriggerEvent(GameEvents::DeleteDataOnGameReload());
    if (Game::Global) Game::Global->Dispose();
    Game::Global = nullptr;
    if (Game::User) Game::User->Dispose();
    Game::User = nullptr;
    Game::Social->Free();
    MobileServiceProvider::Current()->QueryManager->ResetManager();
}

// --- Into the background and back ---

void GameReloader::OnApplicationPause(bool paused) {
    if (Game::IsActive != paused) return;
    Game::IsActive = !paused;
    LogMessage(Format("{} ApplicationFocus = {}", TAG, paused ? "False" : "True"));
    if (paused) return OnDeactivate();
    Utils::NextFrame(3).Then(this, [this] { OnActivate(); });
}

int GameReloader::ReloadThreshold() {
    const bool inLevel = Game::IsLoaded && Game::IsInGame();
    return inLevel ? Game::Settings->INACTIVE_RELOAD_GAME : Game::Settings->INACTIVE_RELOAD_MENU;
}

void GameReloader::OnDeactivate() {
    _pauseTime = GameTime::Now();
    if (Game::GameLogger) Game::GameLogger->Save();
    if (Game::Settings) LogMessage(Format("{} AutoReload with {} seconds", TAG, ReloadThreshold()));
    Game::ApplicationUnFocus.Raise();
}

void GameReloader::OnActivate() {
    if (Game::IsSskError() || !Game::Settings) return;
    GameTime::MarkNotActual();
    const std::int64_t absence = GameTime::Now() - _pauseTime;
    const int threshold = ReloadThreshold();
    LogMessage(Format("{} Current Time: {}, Pause Time: {}, Delta Time: {}, InGame: {}, RestartDelta: {}",
                      TAG, GameTime::Now(), _pauseTime, absence, Game::IsInGame() ? "True" : "False",
                      threshold));
    if (threshold > 0 && absence > threshold) {
        ReloadAfterAbsence(absence);
    } else if (Game::Settings->INACTIVE_TIME > 0 && absence > Game::Settings->INACTIVE_TIME) {
        LogMessage(Format("{} App was inactive for {} sec", TAG, absence));
        GetServerUserInfo();
    }
    Game::ApplicationFocus.Raise();
}

void GameReloader::ReloadAfterAbsence(std::int64_t absence) {
    const std::string line = Format("{} RunAutoReload app was inactive for {} sec", TAG, absence);
    if (!Game::PlayField || !Game::PlayField->IsSuperBoomActive) {
        LogMessage(line);
        const Promise<> seen = SeeAdvertOut();
        // Asks for the player's news now, because a running advert delays the reload.
        if (seen.IsPending()) GetServerUserInfo();
        seen.Then(this, [before = MovesInLevel()] {
            if (MovesInLevel() == before) Reload(false, false); // a player who has moved meanwhile plays on
        });
        return;
    }
    LogMessage(line + ". Waiting for SuperBoomController.");
    Game::PlayField->IsSuperBoomActive.SubscribeChanges(this, [](bool active) {
        if (active) return;
        LogMessage("[Reloader] RunAutoReload app after SuperBoomController.");
        Reload(false, false);
    });
}

// --- The player's news from the server ---

void GameReloader::GetServerUserInfo() {
    _isRefreshDue = true;
    if (!_refreshing.IsUnderWay() && Game::ServiceProvider) _refreshing = Refresh();
}

/// Asks for the player's data until all calls of `GetServerUserInfo` are answered. Gives up if the server
/// refuses a request, or after too many failures.
Promise<> GameReloader::Refresh() {
    const ThisLoad load;
    int silences = 0; // recent requests without an answer, although there is a network
    int untold = 0;   // requests in a row that followed a failed upload of the saved game
    for (int failures = 0; _isRefreshDue && failures < MostRefreshFailures;) {
        try {
            co_await load.Step(Utils::NextFrame());
            co_await load.Step(Game::ServiceProvider->OnConnect());
            co_await load.Step(Game::GameLoadingPromise);
            const int patience = std::min(silences, MostPatience);
            co_await load.Step(WhenOnline(RefreshRetrySeconds * static_cast<float>(patience)));
            co_await load.Step(WhenLinksAreOpen());
            _isRefreshDue = false;
            untold = co_await load.Step(RefreshNow()) ? 0 : std::min(untold + 1, MostPatience);
            if (untold > 0)
                co_await load.Step(
                    DelayedCall::UnscaledWait(RefreshRetrySeconds * static_cast<float>(untold), this));
            continue;
        } catch (...) {
            if (IsRefusal(Failure::Current())) co_return;
        }
        _isRefreshDue = true;
        if (Game::Network->IsOnline()) ++failures;
        silences = Game::Network->IsOffline() && GameNetwork::NetworkReachable() ? silences + 1 : 0;
        co_await load.Step(
            DelayedCall::UnscaledWait(RefreshRetrySeconds * static_cast<float>(std::max(failures, 1)), this));
    }
}

Promise<bool> GameReloader::RefreshNow() {
    const ThisLoad load;
    // Sends the saved game first if that is due, so that the answer below contains the player's latest
    // points.
    const Keep<ProfileUploader> reports = MobileServiceProvider::Current()->Profile.Get();
    const Promise<> report = reports->IsDue() ? reports->SendAhead() : Promise<>::Resolved();
    co_await load.Step(report.EitherWay());
    const bool knowsLevels = reports->Levels.AreAll();
    const PushesMeanwhile pushes;
    const auto answer = co_await load.Step(Game::ServiceProvider->RequestPromise(
        ServerUserInfoOperation(true, MobileServiceProvider::Current()->Local->History().Saves), false));
    if (knowsLevels) reports->Levels.NoteAnswer(answer->TimeStamp);
    pushes.HaveOvertaken(*answer);
    if (const ServerCommunity* team = answer->Global ? answer->Global->Community.Get() : nullptr)
        Game::User->Community->Chat->OnSoftGameReload(*team, answer->TimeStamp);
    const bool isUntold = !report.IsResolved() && MobileServiceProvider::MayUpload();
    if (isUntold) PushesMeanwhile::LeaveOutTeamEvents(*answer);
    co_await load.Step(SendAndApply(ContestWeeklyClearDataOperation()));
    ApplyOrThrow(*answer);
    co_return !isUntold;
}

// --- Quitting when nobody plays ---

void GameReloader::StartAutoExit() {
    KillAutoExit();
    if (!Game::Settings || ReloadThreshold() <= 0) return;
    LogMessage(Format("{} StartAutoExit with {} seconds", TAG, ReloadThreshold()));
    _autoExit = DelayedCall::Tied(this, static_cast<float>(ReloadThreshold()), &Game::Quit);
}

void GameReloader::KillAutoExit() {
    if (_autoExit.Active()) LogMessage("[Reloader] KillAutoExit");
    _autoExit.Kill();
}
