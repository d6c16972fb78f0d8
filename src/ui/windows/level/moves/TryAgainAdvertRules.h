#pragma once

class GameStats;

/// Whether a player is offered moves for an advert. Newcomers who keep buying moves aren't. If the settings
/// say so, other players are only once they have been short of coins a few times. UserSettings counts that.
class TryAgainAdvertRules {
public:
    enum class WayOut { GaveUp, Bought, Advert };

    /// Once for each window: it counts those in which the player can't pay.
    static bool AllowsAdvert(const GameStats& stats);
    /// `step` is the number of the offer of moves that the window showed.
    static void CheckClosedPositive(const GameStats& stats, WayOut way, int step);

private:
    static bool CheckTurnOffAdvert(int levelId);
    static bool IsRationed(int levelId);
};
