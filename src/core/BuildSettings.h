#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <string>

enum class ServerTypeEnum { Release = 1, Test = 2 };
enum class GameTypeEnum { Game = 1, Editor = 2 };

/// What is decided when the game is built, from assets/build.json: which servers it talks to, whether it is
/// the game or the level editor, and under which names and keys outside services know it.
class BuildSettings {
public:
    ServerTypeEnum serverType = ServerTypeEnum::Release;
    GameTypeEnum gameType = GameTypeEnum::Game;
    int modelGroup = 99;
    bool isUsingObb = false;

    std::string releaseServer; ///< base addresses, ending in "/"
    std::string developServer;
    std::string releaseSigningSalt; ///< shared with the servers; never in the repository
    std::string developSigningSalt;
    std::string storePage; ///< the application's id is added to it
    std::string appId;
    std::string cloudMessagingNumber;
    std::string attributionKey;
    std::string storeLicenceKey;
    std::string windowsStoreSalt; ///< signs that store's receipts; never in the repository
    std::string googleClientId;
    std::string facebookAppId;
    int vkAppId = 0;
    OrderedMap<std::string, std::string>
        socialSites; ///< base addresses by network, and of Facebook's "graph"

    RECORD(BuildSettings);

    /// Read at first use; tests may change it.
    static BuildSettings& Instance();

    static ServerTypeEnum ServerType() { return Instance().serverType; }
    static GameTypeEnum GameType() { return Instance().gameType; }
    static int ModelGroup() { return Instance().modelGroup; }
    static bool IsTest() { return ServerType() == ServerTypeEnum::Test; }
    static bool IsRelease() { return ServerType() == ServerTypeEnum::Release; }
    /// The variable GAME_SIGNING_SALT goes before what the build has.
    static std::string SigningSalt();
    static bool IsEditor() { return GameType() == GameTypeEnum::Editor; }
};
