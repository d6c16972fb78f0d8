#pragma once

#include "core/UpCall.h"

#include <string>

// Facts about the player for code that must not include `UserData`.

/// The player's uid, or "-1" if there is no player.
inline ModelCall<std::string()> CurrentUid;
/// The player's level, or 1 if there is no player.
inline ModelCall<int()> CurrentLevel;
