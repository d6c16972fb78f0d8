#pragma once

#include <string_view>

/// Tells level designers how hard each level is: the bot plays it many times, always with the same luck, and
/// says how often it won and with how many moves to spare. The drawings are in tools/levels. A level that
/// isn't there throws.
class LevelTrial {
public:
    /// Prints a row for the level, or for each level when it is 0: played with the moves that the game deals
    /// to a player at the first try, and at the third after two that were lost.
    static void Run(int level, int rounds, std::string_view player);
    /// Prints the level's win-rate curves as JSON, each from so many games: for every winning streak, class
    /// of players and simplification, thinned out as the settings ask.
    static void PrintCurves(int level, int rounds);
    /// Throws an error that names all that the makers of levels must mend first.
    static void CheckAll();
};
