#pragma once

#include "engine/Standard.h"

class ThrowAwayDevice;

/// Functions by which tests and moments take the player through a race, a cup or a league. `type` is the
/// server's name of the competition, such as "king".
class Competitor {
public:
    /// Moves the clock to the first minute of the competition's next run, unless a run has begun already.
    static void WaitForRun(ThrowAwayDevice& device, const std::string& type);
    /// Moves the clock to one second after the end of the competition's present run, or of the next one.
    static void WaitForEnd(ThrowAwayDevice& device, const std::string& type);
    /// Makes the player join the competition, as the button of its invitation does. Returns in the menu, with
    /// all windows closed.
    static void Join(const std::string& type);
    /// True if the saved game has a room for the player in this competition.
    static bool IsInSavedGame(const std::string& type);
    /// Sets the player's points in a competition that the player has joined, as if they had won levels. The
    /// device reports the points to the server after the next level, or before it asks for the prize.
    static void SetScore(const std::string& type, int score);
    /// Sets the points of another participant, until the server sends new ones.
    static void SetRivalsScore(const std::string& type, int score);
    /// Tells the device that the saved profile was changed without an operation. The device then uploads the
    /// profile, as after a win.
    static void NoteWin();
};
