#pragma once

#include "net/records/ServerUser.h"

/// Reads and writes the player's name, avatar, avatar frame and on/off settings, which all of the player's
/// devices share. The maps have the same keys as the requests of `UserNameOperation` and
/// `SettingsSetOperation`.
struct PlayerLook {
    static Json::Map Of(const ServerUser& user);
    /// The keys of the values that the operation in this journal record sets.
    static std::vector<std::string> ChangedBy(const RawJson& record);
    static void Save(const Json::Map& look, ServerUser& user);
};
