#pragma once

#include <optional>

/// Runs all HTTP requests and WebSockets. Their results are passed on in each frame, on the main thread. No
/// function here blocks.
class Network {
public:
    /// Passes on what has arrived. Called once in each frame.
    static void Poll();
    /// Closes all connections at the end of the program. Requests that are still running get no answer.
    static void End();

    /// True if the device is in any network. That doesn't mean that a server can be reached.
    static bool Reachable();
    static void PretendReachable(std::optional<bool> reachable);
};
