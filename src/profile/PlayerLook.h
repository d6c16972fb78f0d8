#pragma once

#include "net/records/ServerUser.h"

/// What the player has chosen for all devices: name, picture and frame, and the switches of the settings. The
/// keys are those of the operations that change it.
struct PlayerLook {
    static Json::Map Of(const ServerUser& user);
    static void Save(const Json::Map& look, ServerUser& user);
};
