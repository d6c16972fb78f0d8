#pragma once

#include "net/records/ServerUser.h"

/// The player's name, picture, frame and switches, which all of the player's devices share. Each has the key
/// under which UserNameOperation or SettingsSetOperation sends it.
struct PlayerLook {
    static Json::Map Of(const ServerUser& user);
    /// What this record of the journal has changed of it: the keys.
    static std::vector<std::string> ChangedBy(const RawJson& record);
    static void Save(const Json::Map& look, ServerUser& user);
};
