#pragma once

class GameStats;

/// Who is offered moves for an advert. Newcomers who keep buying them aren't, nor, where the settings say so,
/// those who haven't been short of coins a few times yet. What they did is kept in the player's settings.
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
