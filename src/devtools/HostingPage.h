#pragma once

#include <string>

class Json;
struct StandInAccounts;

/// Simulates the web page of a social network, in which the game runs.
struct HostingPage {
    /// Opens the simulated page before the game loads, and returns the player's uid. The page passes
    /// `variables` to the game. If their "viewer_id" isn't the uid of a player on the stand-in server, a new
    /// player is created.
    static std::string Open(StandInAccounts& accounts, Json variables);
};
