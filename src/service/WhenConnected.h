#pragma once

#include "engine/core/Promise.h"

/// The gateway's OnConnect, for what may be gone long before: the wait is abandoned with it. Waiting for the
/// gateway's own promise would keep every closed window in memory for as long as the game is offline.
Promise<> WhenConnected(Counted* waiter);
/// Whether there is a connection now, and the start is through with it.
bool CanAskServer();
