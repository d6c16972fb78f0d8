#pragma once

#include <string>

class LevelData;

/// The titles of the windows before and after a level. Mostly, a title has the level's number or, in a
/// league, the number of the round.
class LevelTitle {
public:
    static std::string ToPlay(const LevelData& level);
    /// Title of the window of a won level. In a league, `NextRound` is already the round after the won one.
    static std::string Won(const LevelData& level);
    /// True if StartLevelWindow and WinLevelScreen report to the server which buttons the player presses.
    static bool IsObserved(int levelId);

private:
    static std::string OutsideLeague(const LevelData& level);
};
