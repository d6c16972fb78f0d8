#pragma once

#include "core/UpCall.h"
#include "engine/core/Promise.h"

/// Resolved when the program has connected to the server. Abandoned if `waiter` is destroyed before. A closed
/// window that waited for the gateway's own OnConnect() would stay in memory until there is a connection.
Promise<> WhenConnected(Counted* waiter);
/// True if the server can be asked now: there is a connection, and the connect sequence has ended.
bool CanAskServer();
/// Sets the game's clock by the server's. Rejected if there is no connection, or if no answer of the server
/// tells the time.
Promise<> AskForTime();

/// Asks the server for the player's news, such as offers, events and the team, and applies them.
inline FlowCall<Promise<>()> RefreshPlayer;
