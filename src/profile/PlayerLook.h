#pragma once

#include "net/records/ServerUser.h"

/// The player's name, picture, frame and switches, which all of the player's devices share. Each has the key
/// under which UserNameOperation or SettingsSetOperation sends it.
struct PlayerLook {
    static Json::Map Of(const ServerUser& user);
    /// The keys whose values the player has changed by this record of the journal.
    static std::vector<std::string> ChangedBy(const RawJson& record);
    static void Save(const Json::Map& look, ServerUser& user);
};
