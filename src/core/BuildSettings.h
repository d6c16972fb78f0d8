#pragma once

#include "engine/core/Kind.h"

enum class ServerTypeEnum { Release = 1, Test = 2 };
enum class GameTypeEnum { Game = 1, Editor = 2 };

/// What is decided when the game is built: which servers it talks to, and whether it is the game or the level
/// editor. Set once, before the root object starts.
class BuildSettings {
public:
    static inline ServerTypeEnum ServerType = ServerTypeEnum::Release;
    static inline GameTypeEnum GameType = GameTypeEnum::Game;
    static inline int ModelGroup = 99;
    static inline bool IsUsingObb = false;

    static bool IsTest() { return ServerType == ServerTypeEnum::Test; }
    static bool IsRelease() { return ServerType == ServerTypeEnum::Release; }
    static bool IsEditor() { return GameType == GameTypeEnum::Editor; }
};
