#pragma once

#include <optional>

/// Keeps all connections going. What they bring is told on the main thread, a little in every frame; nothing
/// here ever waits.
class Network {
public:
    /// The frame calls this once.
    static void Poll();
    /// Ends all connections; what waits for them is dropped unanswered. For the end of the program.
    static void End();

    /// Is there any network at all? It says nothing about a server being there.
    static bool Reachable();
    static void PretendReachable(std::optional<bool> reachable);
};
