#pragma once

#include "engine/Standard.h"

class ThrowAwayDevice;

/// Functions that take the player through a race, a cup or a league. `type` is the server's name of the
/// competition, such as "king".
class Competitor {
public:
    /// Moves the clock forward until the competition has been running for at least a minute.
    static void WaitForRun(ThrowAwayDevice& device, const std::string& type);
    /// Moves the clock to just after the end of the competition's present run, or of the next one.
    static void WaitForEnd(ThrowAwayDevice& device, const std::string& type);
    /// Makes the player join the competition, and returns when the menu is at rest.
    static void Join(const std::string& type);
    /// True if the saved game has the player's room in this competition.
    static bool IsInSavedGame(const std::string& type);
    /// Sets the player's points in a competition that the player has joined. The server learns of these
    /// points later.
    static void SetScore(const std::string& type, int score);
    /// Sets the points of another participant in the device's saved game.
    static void SetRivalsScore(const std::string& type, int score);
    /// Notes that the device's saved game has something that the server's saved game lacks.
    static void NoteWin();
};
