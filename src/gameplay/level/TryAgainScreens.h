#pragma once

#include "core/UpCall.h"

#include <string>

/// What a purchase that brings moves tells the window "out of moves". Without that window they do nothing.
class TryAgainScreens {
public:
    /// The moves were added: the window notes what was bought, and lets the level go on. False without it.
    static inline ScreenCall<bool(const std::string& position, int moves)> CloseBought;
    // The purchase was cancelled: its button may be pressed again.
    static inline ScreenCall<void()> UnlockFirstAid;
    static inline ScreenCall<void()> UnlockCafePass;
};
