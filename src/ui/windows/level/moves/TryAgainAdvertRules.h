#pragma once

class GameStats;

/// Decides whether the window "out of moves" also offers moves for an advert. In the first levels, players
/// who keep buying moves get no such offer. If the settings limit adverts, other players get the offer only
/// for some time after they couldn't pay for moves several times. UserSettings counts this.
class TryAgainAdvertRules {
public:
    enum class WayOut { GaveUp, Bought, Advert };

    /// Decides whether the window "out of moves" offers an advert. Must be called once for each such window,
    /// because it counts the windows in which the player can't pay.
    static bool AllowsAdvert(const GameStats& stats);
    /// Notes how the player has left the window "out of moves", for later calls of `AllowsAdvert`. `step` is
    /// the index of the offer of moves that the window showed, from 0.
    static void CheckClosedPositive(const GameStats& stats, WayOut way, int step);

private:
    static bool CheckTurnOffAdvert(int levelId);
    static bool IsRationed(int levelId);
};
