#pragma once

#include "core/UpCall.h"
#include "engine/core/Promise.h"

/// The gateway's OnConnect, for what may be gone long before: the wait is abandoned with it. Waiting for the
/// gateway's own promise would keep every closed window in memory for as long as the game is offline.
Promise<> WhenConnected(Counted* waiter);
/// Whether there is a connection now, and the start is through with it.
bool CanAskServer();
/// Sets the game's clock by the server's, before something ends for good because its time is up: the device's
/// own may be wrong. A server that refuses the question is asked another one. Rejected without a connection,
/// and when no answer tells the time.
Promise<> AskForTime();

/// Asks the server for the player as a whole, and applies its answer.
inline FlowCall<Promise<>()> RefreshPlayer;
