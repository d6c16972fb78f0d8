#pragma once

#include <string>

class LevelData;

/// The titles of the windows before and after a level. In a league, a title has the number of the round.
class LevelTitle {
public:
    static std::string ToPlay(const LevelData& level);
    /// Title of the window of a won level. In a league, the title has the number of the won round.
    static std::string Won(const LevelData& level);
    /// True if StartLevelWindow and WinLevelScreen should pass clicks to ServerLogs: in the first three
    /// levels, unless the player is in a league.
    static bool IsObserved(int levelId);

private:
    static std::string OutsideLeague(const LevelData& level);
};
