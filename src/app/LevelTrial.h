#pragma once

#include <string_view>

/// Tells level designers how hard levels are: a bot plays each level many times. A repeated trial gets the
/// same random numbers. Throws std::runtime_error if a level doesn't exist.
class LevelTrial {
public:
    /// Prints a row for this level, or for each level if `level` is 0. The bot plays with as many moves as a
    /// player gets at the first try, and then with as many as at the third.
    static void Run(int level, int rounds, std::string_view player);
    /// Prints the level's win-rate curves as JSON: one for each combination of the mouse bonus's stage, the
    /// player's skill, and the degree to which the level is made easier. Each curve is measured in `rounds`
    /// games.
    static void PrintCurves(int level, int rounds);
    /// Checks all levels. Throws std::runtime_error with a list of all mistakes that were found.
    static void CheckAll();
};
