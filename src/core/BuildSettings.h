#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <string>

enum class ServerTypeEnum { Release = 1, Test = 2 };
enum class GameTypeEnum { Game = 1, Editor = 2 };

/// The settings of a build, such as the addresses of its servers, or the keys for outside services. They are
/// read from assets/build.json.
class BuildSettings {
public:
    ServerTypeEnum serverType = ServerTypeEnum::Release;
    GameTypeEnum gameType = GameTypeEnum::Game;
    int modelGroup = 99;
    bool isUsingObb = false;

    std::string releaseServer; ///< the server's base address, which ends in "/"
    std::string developServer;
    std::string releaseSigningSalt; ///< secret for signing requests; must not be committed
    std::string developSigningSalt;
    std::string storePage; ///< address of a page in the app store, without the program's id
    std::string appId;
    std::string cloudMessagingNumber;
    std::string attributionKey;
    std::string storeLicenceKey;
    std::string windowsStoreSalt; ///< secret for signing receipts of the Windows store; must not be committed
    std::string googleClientId;
    std::string facebookAppId;
    int vkAppId = 0;
    OrderedMap<std::string, std::string>
        socialSites; ///< base addresses by the networks' codes, and "graph" for data requests to Facebook

    RECORD(BuildSettings);

    /// The settings, which the first call reads from the file. Other code may change them afterwards.
    static BuildSettings& Instance();

    static ServerTypeEnum ServerType() { return Instance().serverType; }
    static GameTypeEnum GameType() { return Instance().gameType; }
    static int ModelGroup() { return Instance().modelGroup; }
    static bool IsTest() { return ServerType() == ServerTypeEnum::Test; }
    static bool IsRelease() { return ServerType() == ServerTypeEnum::Release; }
    /// The secret for signing requests. The environment variable GAME_SIGNING_SALT replaces the one of the
    /// settings.
    static std::string SigningSalt();
    static bool IsEditor() { return GameType() == GameTypeEnum::Editor; }
};
