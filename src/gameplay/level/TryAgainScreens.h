#pragma once

#include "core/UpCall.h"

#include <string>

/// Lets a purchase close the window "out of moves", or unlock its buttons. Does nothing if that window isn't
/// open.
class TryAgainScreens {
public:
    /// Closes the window "out of moves" because the player has bought moves, and notes what was bought. False
    /// if the window isn't open, or is closing already.
    static inline ScreenCall<bool(const std::string& position, int moves)> CloseBought;
    // Both enable the buttons of the offers in the window "out of moves" again.
    static inline ScreenCall<void()> UnlockFirstAid;
    static inline ScreenCall<void()> UnlockCafePass;
};
