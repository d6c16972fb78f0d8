#pragma once

/// Gives the player of the running game a past, by writing it into the saved profile. It shows when the game
/// has loaded again.
class Veteran {
public:
    /// All levels before this one are won.
    static void Become(int level);
};
