#include "flow/start/GameEntry.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "engine/device/Notifications.h"
#include "engine/device/OutsideServices.h"
#include "engine/time/Engine.h"
#include "events/passes/GlobalPasses.h"
#include "flow/level/AfterLevelChain.h"
#include "flow/start/DataLoaderMobile.h"
#include "flow/start/DataLoaderSocial.h"
#include "flow/start/SavedGameCheck.h"
#include "net/ServerLogs.h"
#include "offers/store/AbstractStorePurchases.h"
#include "offers/store/SocialPurchase.h"
#include "platform/PlatformMobile.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "profile/rewards/UserBonusChestData.h"
#include "profile/rewards/UserMarathonChests.h"
#include "profile/rewards/UserReturnRewardTool.h"
#include "service/LostAccount.h"
#include "service/SaveChoice.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/preloader/PreloaderScreen.h"
#include "ui/windows/menu/account/GDPRWindow.h"

static const bool KNOWN = RegisterReset([] {
    GameEntry::HostVariables = {};
    GameEntry::Entered = nullptr;
    ThisLoad::End();
});

void GameEntry::OnStartReload() {
    ThisLoad::End();
    Game::IsLoaded = false;
    Game::IsDebugConsole = false; // closes the console, until the server allows it again
    std::exchange(Game::GameLoadingPromise, Promise<>::Pending()).RejectOnce();
    Game::AfterLevelStuffPromise.Abandon();
    Game::AfterLevelStuffPromise = Promise<>::Resolved();
    Entered = Promise<>::Pending();
}

void GameEntry::ShowPreloader() {
    if (!Game::Preloader) {
        Game::Preloader = PreloaderScreen::Open(Game::Windows->Owner());
        // The button for an update may open a window, which needs texts.
        Game::VersionError.Add(Game::Preloader, DataLoader::NeedTexts);
    }
    Game::Preloader->Initialize();
}

void GameEntry::StartLoad(bool needChangeSsk) {
    // Also ends what has begun while a reload was closing the old game.
    OnStartReload();
    ShowPreloader();
    if (HostVariables.IsNull())
        Game::DataLoader = Make<DataLoaderMobile>(needChangeSsk);
    else
        Game::DataLoader = Make<DataLoaderSocial>(needChangeSsk, HostVariables);
    Load(Game::DataLoader.Get()).Catch(Game::DataLoader, [](const Failure& failure) {
        TellOfFailure(failure);
    });
}

Promise<> GameEntry::Load(Keep<DataLoader> loader) {
    const ThisLoad load;
    co_await load.Step(loader->Load(Game::Preloader));
    co_await load.Step(Utils::NextFrame(3));
    OnLoadComplete();
}

/// Tells the player why the game can't be loaded, and then loads it again or quits. None of this happens if
/// the loading screen already offers an update.
Promise<> GameEntry::TellOfFailure(Failure failure) {
    const ThisLoad load;
    LogError("The game can't be loaded: " + failure.Text());
    Game::GameLoadingPromise.RejectOnce();
    if (Game::Preloader->OffersUpdate()) co_return;
    Game::Locker->ClearAllLocks();
    if (LostAccount::Found() != LostAccount::Finding::None) {
        co_await load.Step(SavedGameCheck::TellOfLostAccount());
        co_return Game::Quit();
    }
    // This text is only shown if the translated texts aren't loaded yet.
    const std::string reason = Game::IsSskError()
                                   ? "The server can't let you in right now. Please try again later."
                                   : failure.Text();
    co_await load.Step(Screens::ShowError("server_not_available", reason));
    if (Game::IsSskError()) co_return Game::Quit();
    TryAgain();
}

void GameEntry::TryAgain() {
    if (Game::User) Game::User->Dispose();
    Game::Social->Free(); // or the old adapter would choose the game's language
    // Begins a new session, because another device may have ended the last one.
    StartLoad(true);
}

void GameEntry::OnLoadComplete() {
    LogMessage("OnLoadComplete");
    const ThisLoad load;
    Game::Locker->ClearAllLocks();
    Screens::HideSpinner();
    ServerLogs::LoadGame();
    load.Step(Utils::NextFrame()).Then([] { ServerLogs::SavesLogsOccupiedSpace(); });
    if (Game::Sound) Game::Sound->OnActivate();
    Game::User->OnLoad();
    Game::IsLoaded = true;
    Game::HUD->InitHud();
    ShowMenu(!Game::DataLoader->LevelOfLastSession);
    Game::Mobile->Purchases->OnGameLoad();
    if (Game::Mobile->SocialPurchase) Game::Mobile->SocialPurchase->OnGameStart();
    Game::GameLoadingPromise.ResolveOnce();
    if (!load.IsOver()) Enter();
}

Promise<> GameEntry::ShowMenu(bool mayEndLocations) {
    const ThisLoad load;
    if (mayEndLocations) co_await load.Step(Game::User->Locations->UpdateLocationsOnGameStart().EitherWay());
    Game::LocationLoader->LoadCurrentLocation();
    Game::HUD->SetMenu();
}

Promise<> GameEntry::Enter() {
    const ThisLoad load;
    try {
        co_await load.Step(Utils::NextFrame(10));
        if (Notifications& device = *OutsideServices::All().notifications; !device.IsPermitted())
            device.AskPermission();
        co_await load.Step(Utils::NextFrame(10));
        co_await load.Step(GDPRWindow::GDPRCheck());
        co_await load.Step(MobileSocialConnector::CheckAdvertProfile());
        co_await load.Step(Game::Preloader->CheckSocialSave());
        co_await load.Step(OnGameStart());
        co_await load.Step(FadeOut());
        // An interrupted purchase may have opened a window.
        co_await load.Step(Game::Windows->WhenAllClosed());
        co_await load.Step(UserReturnRewardTool::Check());
        co_await load.Step(Game::User->MarathonChests->Check());
        // Comes last, because the steps above could close the windows that `GoOn` opens.
        GoOn();
    } catch (...) {
        LogWarning("The way into the game was cut short: " + Failure::Current().Text());
    }
    if (Game::Preloader && Game::Preloader->Owner()->ActiveSelf()) co_await load.Step(FadeOut());
    Entered.ResolveOnce();
}

Promise<> GameEntry::OnGameStart() {
    const ThisLoad load;
    ServerLogs::SendLog("game_enter");
    Game::TutorController = Make<TutorController>();
    Game::WindowsQueueController->Init();
    co_await load.Step(Game::Windows->CheckRestartWindowQueue());
    if (Game::User->Level() == 1 && !SaveChoice::IsOpen()) Game::StartLevel({});
}

/// Shows what follows a level that was interrupted by the end of the program, or by a reload. If there was
/// none, shows the tutorials and windows that come by themselves.
Promise<> GameEntry::GoOn() {
    const ThisLoad load;
    std::optional<LevelEndOperation::Request>& lastLevel = Game::DataLoader->LevelOfLastSession;
    Game::User->BonusChest->FollowMenu();
    if (!lastLevel) {
        co_await load.Step(Game::TutorController->OnGameStart());
        if (UserPassCafe* pass = GlobalPasses::CurrentCafe(); pass && pass->IsInvitationMissed())
            co_await load.Step(pass->OnLevelEnd());
        Game::WindowsQueueController->Check();
    } else if (Game::User->Level() > 1) {
        AfterLevelChain::CheckAfterLevelStack(*std::exchange(lastLevel, std::nullopt),
                                              Game::DataLoader->HasItCostLife);
    }
}

Promise<> GameEntry::FadeOut() {
    const LockHold lock = Locker::Hold(FADEOUT_LOCK);
    co_await Game::Preloader->FadeOut();
}
