#include "flow/start/DataLoaderSocial.h"

#include "core/Game.h"
#include "core/GameConsts.h"
#include "net/operations/UserOperations.h"
#include "service/MobileServiceProvider.h"

#include <cstdlib>

Promise<> DataLoaderSocial::Load(PreloaderScreen* preloader) {
    SetPreloader(preloader);
    co_await CreateBase();

    Report("get load start");
    co_await _load.Step(Game::ServiceProvider->OnConnect());
    Report("wait load start");
    co_await WaitForServer();

    co_await InitTexts();
    SetProgress(20);
    co_await Frame();

    co_await GetStaticData();
    co_await Frame();
    SetProgress(40);

    Report("user info start");
    co_await GetUserInfo();
    co_await Frame();

    co_await CheckLevelStatsOnLastSession();
    co_await Frame();

    co_await GetUserFriendsWithLog();
    co_await Frame();
    SetProgress(100);

    InitMobilePlatform();
    Report("init mobile end");
}

void DataLoaderSocial::CreateServiceProvider(bool relogin) {
    const auto provider = Make<SocialServiceProvider>();
    Game::ServiceProvider = provider;
    provider->Init(relogin);
}

Promise<> DataLoaderSocial::GetUserInfo() {
    const auto profile = co_await _load.Step(Game::ServiceProvider->RequestPromise(LoadUserOperation()));
    co_await _load.Step(Game::ServiceProvider->RequestPromise(SaveUserInfoOperation(BaseApiResponse(*profile))));
    co_await DataLoader::GetUserInfo();
}

static std::string FromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::string LocalSocialSettings::LocalUid() {
    return FromEnvironment("GAME_LOCAL_UID");
}

std::string LocalSocialSettings::LocalAuthKey() {
    return FromEnvironment("GAME_LOCAL_AUTH_KEY");
}

Json LocalSocialSettings::GetFakeInitData() {
    return Json::Map{{"sn", SOCIAL_NETWORK}, {"viewer_id", LocalUid()}, {"auth_key", LocalAuthKey()},
                     {"locale", Locale},     {"isLocal", true},         {"server", GameConsts::ServerEntryPoint()}};
}
