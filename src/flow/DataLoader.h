#pragma once

#include "engine/core/Promise.h"

#include <string>

/// Makes what each run of the game begins with: its language, the build's constants, the configuration. The
/// root object makes one for each load.
class DataLoader : public Counted {
public:
    /// Resolved when the game can be entered. Rejected when there are no texts, or when this copy of the game
    /// may no longer play.
    Promise<> Load();

    /// What the debug console asks for, else what the player chose, else what the device speaks.
    static std::string GetApplicationLocale();

private:
    static void CreateBase();
    static void CheckSSK();
};
