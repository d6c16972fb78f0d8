#pragma once

#include <string>

class LevelData;

/// The titles of the windows before and after a level: the level's number and difficulty or, if the player is
/// in a league, the number of the round.
class LevelTitle {
public:
    static std::string ToPlay(const LevelData& level);
    /// Title of the window of a won level. In a league, `NextRound` is already the round after the won one.
    static std::string Won(const LevelData& level);
    /// True if analytics are told which buttons the player presses in the windows around this level. Only the
    /// first levels are observed.
    static bool IsObserved(int levelId);

private:
    static std::string OutsideLeague(const LevelData& level);
};
