#pragma once

#include <string_view>

/// Tells level designers how hard levels are: a bot plays each level many times, and the tool prints how
/// often it won, and how many moves were left. The random numbers are the same at each run. The sources of
/// the levels are in tools/levels. A level that doesn't exist throws std::runtime_error.
class LevelTrial {
public:
    /// Prints a row for this level, or for each level if `level` is 0. The bot plays it with the number of
    /// moves that the game gives a player at the first try, and then with that at the third try after two
    /// lost ones.
    static void Run(int level, int rounds, std::string_view player);
    /// Prints the level's win-rate curves as JSON: one for each stage of the mouse bonus, kind of players and
    /// simplification. Each is measured in `rounds` games, and then thinned out by `TrimCurves`.
    static void PrintCurves(int level, int rounds);
    /// Checks all levels. Throws std::runtime_error with a list of all mistakes that were found.
    static void CheckAll();
};
