#pragma once

#include "engine/Standard.h"

class ThrowAwayDevice;

/// Shortcuts into races, cups and leagues, for moments and stories. Each is named by its type.
class Competitor {
public:
    /// The clock jumps to the next run, unless one is on.
    static void WaitForRun(ThrowAwayDevice& device, const std::string& type);
    /// To just after the end of the run that is on.
    static void WaitForEnd(ThrowAwayDevice& device, const std::string& type);
    /// As its invitation's button would, but no window stays open.
    static void Join(const std::string& type);
    /// True if the saved game has a room for the player in this competition.
    static bool IsInSavedGame(const std::string& type);
    /// The player's points in a room that was joined, as if levels had been won. The server hears of them
    /// with the next level, or before it is asked for the prize.
    static void SetScore(const std::string& type, int score);
    /// Those of one of the others, until the server tells of them again.
    static void SetRivalsScore(const std::string& type, int score);
    /// The saved profile was changed by hand: as after a win, the server has yet to hear of it.
    static void NoteWin();
};
