#pragma once

#include "net/records/ServerUser.h"

/// The player's name, picture, frame and switches, which all of the player's devices share. Each has the key
/// under which UserNameOperation or SettingsSetOperation sends it.
struct PlayerLook {
    static Json::Map Of(const ServerUser& user);
    static void Save(const Json::Map& look, ServerUser& user);
};
