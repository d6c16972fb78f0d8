#pragma once

#include "core/UpCall.h"

#include <string>

// What the floors below the models may ask about the player. Who needs more has it handed in.

/// "-1" without a player. Rooms and answers list players by their uids.
inline ModelCall<std::string()> CurrentUid;
/// 1 without a player.
inline ModelCall<int()> CurrentLevel;
