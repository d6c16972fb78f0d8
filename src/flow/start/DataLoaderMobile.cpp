/*
 * Runs the shared loading steps for installed programs, and checks between them whether the
 * session has failed. CheckSSK throws in that case, which ends Load at once, so that no later step
 * works with a failed session.
 */
#include "flow/start/DataLoaderMobile.h"

#include "core/Game.h"
#include "platform/PlatformMobile.h"
#include "service/MobileServiceProvider.h"
#include "social/AccountSwitch.h"

Promise<> DataLoaderMobile::Load(PreloaderScreen* preloader) {
    SetPreloader(preloader);
    co_await CreateBase();
    Report("wait load start");

    InitAnalytics();
    co_await WaitForServer();

    co_await InitTexts();
    CheckSSK();
    SetProgress(20);
    co_await Frame();

    co_await GetStaticData();
    co_await Frame();
    CheckSSK();
    SetProgress(40);

    Report("user info start");
    co_await GetUserInfo();
    CheckSSK();
    co_await Frame();

    co_await CheckLevelStatsOnLastSession();
    co_await Frame();
    CheckSSK();

    co_await GetUserFriendsWithLog();
    co_await Frame();
    SetProgress(100);
    CheckSSK();

    InitMobilePlatform();
    CheckSSK();
    Report("init mobile end");
}

void DataLoaderMobile::CreateServiceProvider(bool relogin) {
    AccountSwitch::CompleteInterrupted();
    const auto provider = Make<MobileServiceProvider>();
    // Set before Init, so that code which Init runs can already find the provider in Game.
    Game::ServiceProvider = provider;
    provider->Init(relogin);
}

void DataLoaderMobile::InitAnalytics() {
    Report("init analytics start");
    Game::Mobile->AnalyticsInit();
    LogMessage("[DataLoaderMobile] AnalyticsInit");
    CheckSSK();
    Report("init analytics end");
}

// Called repeatedly, because the error may arise while any of the steps is waiting.
void DataLoaderMobile::CheckSSK() {
    if (Game::IsSskError()) throw std::runtime_error("SSK Error");
}
