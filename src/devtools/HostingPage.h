#pragma once

class Json;

/// A simulated social network's page around the game.
struct HostingPage {
    /// For a game that is about to load. The page hands over these variables, which name the player.
    static void Open(const Json& variables);
};
