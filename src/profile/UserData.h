#pragma once

#include "engine/core/Counted.h"

/// The player's model.
class UserData : public Counted {
public:
    /// Whether this player's crashes are reported.
    bool CrashLog = true;
};
