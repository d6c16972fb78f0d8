#pragma once

#include <optional>

/// Polls and ends the program's HTTP requests, and its WebSocket connections to servers.
class Network {
public:
    /// Polls the WebSockets, and resolves the promises of the HTTP requests that have ended. Called once in
    /// each frame; never blocks.
    static void Poll();
    /// Ends the HTTP requests and WebSocket connections. Requests that are still running get no answer.
    /// Called by `Engine::Reset`.
    static void End();

    /// True if the device is in any network. That doesn't mean that a server can be reached.
    static bool Reachable();
    static void PretendReachable(std::optional<bool> reachable);
};
