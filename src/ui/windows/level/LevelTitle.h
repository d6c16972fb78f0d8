#pragma once

#include <string>

class LevelData;

/// What stands over the windows around a level: its number and difficulty, or the round of the player's
/// league.
class LevelTitle {
public:
    static std::string ToPlay(const LevelData& level);
    /// The league has counted the round already.
    static std::string Won(const LevelData& level);
    /// Whether the analytics hear of the buttons pressed around this level.
    static bool IsObserved(int levelId);

private:
    static std::string OutsideLeague(const LevelData& level);
};
