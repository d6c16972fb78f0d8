#pragma once

#include <string>

class Json;
struct StandInAccounts;

/// Simulates the web page of a social network, in which the game runs.
struct HostingPage {
    /// Opens the simulated page before the game loads, and returns the player's uid. The page passes
    /// `variables` to the game. If the stand-in server has no player with the uid "viewer_id", it creates a
    /// new one.
    static std::string Open(StandInAccounts& accounts, Json variables);
};
