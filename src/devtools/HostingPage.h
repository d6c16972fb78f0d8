#pragma once

#include <string>

class Json;
struct StandInAccounts;

/// A simulated social network's page around the game.
struct HostingPage {
    /// For a game that is about to load. The page hands over these variables. The player is who has the uid
    /// "viewer_id" on the stand-in server, or else somebody new; gives that player's uid.
    static std::string Open(StandInAccounts& accounts, Json variables);
};
