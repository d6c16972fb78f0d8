#pragma once

#include <string_view>

/// Tells level designers how hard levels are: a bot plays each level many times. The random numbers are the
/// same at each run. A level that doesn't exist throws std::runtime_error.
class LevelTrial {
public:
    /// Prints a row for this level, or for each level if `level` is 0. The bot plays it as a player gets it
    /// at the first try, and then as at the third.
    static void Run(int level, int rounds, std::string_view player);
    /// Prints the level's win-rate curves as JSON: one for each stage of the mouse bonus, each skill of the
    /// player, and each degree to which the level is made easier. Each is measured in `rounds` games.
    static void PrintCurves(int level, int rounds);
    /// Checks all levels. Throws std::runtime_error with a list of all mistakes that were found.
    static void CheckAll();
};
