#pragma once

class GameStats;

/// Decides whether the window "out of moves" also offers moves for an advert. The limits are the settings
/// whose names begin with BUY_MOVES. UserSettings keeps the counts.
class TryAgainAdvertRules {
public:
    enum class WayOut { GaveUp, Bought, Advert };

    /// True if the window "out of moves" may offer an advert. Must be called once for each such window,
    /// because it counts how often the player can't pay.
    static bool AllowsAdvert(const GameStats& stats);
    /// Notes how the player has left the window "out of moves". `step` is the index of the offer of moves
    /// that the window showed, from 0.
    static void CheckClosedPositive(const GameStats& stats, WayOut way, int step);

private:
    static bool CheckTurnOffAdvert(int levelId);
    static bool IsRationed(int levelId);
};
