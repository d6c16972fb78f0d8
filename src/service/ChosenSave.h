#pragma once

#include "engine/core/Promise.h"

/// The player has chosen the server's saved game over that of the device. The server takes this device for
/// its owner as soon as it is asked, so whatever the device sends next would replace it. That is why the
/// choice is noted before: a start that finds it fetches the game before the device is connected.
class ChosenSave {
public:
    /// False when the server has sent no game to take.
    static Promise<bool> Take(bool needLock);
    static bool WasLeftBehind();
    /// The player goes on with the game of the device.
    static void Forget();
};
