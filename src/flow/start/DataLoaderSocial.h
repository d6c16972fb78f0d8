#pragma once

#include "flow/start/DataLoader.h"

/// The start inside a social network's web page, which says who plays. The same player may come from
/// any browser, so the start waits for the server, and hears first which game that has.
class DataLoaderSocial : public DataLoader {
public:
    using DataLoader::DataLoader;
    Promise<> Load(PreloaderScreen* preloader) override;

private:
    static void TakeAccountFromPage();
    Promise<> WhenConnected();
    void CreateServiceProvider(bool relogin) override;
    Promise<> GetUserInfo() override;
    Promise<> ChooseGame(Maybe<ServerUser> servers, Maybe<ServerGlobalData> global);
    static void SellOnPage();
};

/// Stands for the page, for running the web variant on a developer's machine. The account comes from the
/// environment: GAME_LOCAL_UID and GAME_LOCAL_AUTH_KEY.
struct LocalSocialSettings {
    static constexpr const char *SOCIAL_NETWORK = "vk", *Locale = "ru";
    static std::string LocalUid();
    static std::string LocalAuthKey();
    static Json GetFakeInitData();
};
