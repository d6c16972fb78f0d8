#pragma once

/// Gives the running game's player the progress of somebody who has played for a long time. The game shows
/// all of this progress only after its next load.
class LongTimePlayer {
public:
    /// Changes the player into one who has won all levels before this one.
    static void Become(int level);
};
