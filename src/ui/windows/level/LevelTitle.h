#pragma once

#include <string>

class LevelData;

/// The titles of the windows before and after a level. In a league, the title has the number of the round.
/// Outside leagues it has the level's number, and the difficulty if that is medium or hard. For the
/// difficulty `Event`, it only says "Bonus level".
class LevelTitle {
public:
    static std::string ToPlay(const LevelData& level);
    /// Title of the window of a won level. In a league, `NextRound` is already the round after the won one.
    static std::string Won(const LevelData& level);
    /// True if analytics are told which buttons the player presses in the windows before and after this
    /// level. Only levels 1 to 3 are observed, and only outside leagues.
    static bool IsObserved(int levelId);

private:
    static std::string OutsideLeague(const LevelData& level);
};
