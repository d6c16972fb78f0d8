#pragma once

#include "flow/start/DataLoader.h"

/// Loads the game inside a social network's web page, which names the player. The same player may have played
/// in another browser, so the loading waits for the server, and asks for its saved game first.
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

/// The values of a made-up hosting page, with which developers run the web version on their own computer.
/// `LocalUid` and `LocalAuthKey` read the environment variables GAME_LOCAL_UID and GAME_LOCAL_AUTH_KEY.
struct LocalSocialSettings {
    static constexpr const char *SOCIAL_NETWORK = "vk", *Locale = "ru";
    static std::string LocalUid();
    static std::string LocalAuthKey();
    static Json GetFakeInitData();
};
