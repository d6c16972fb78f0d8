#pragma once

#include "devtools/wander/Walk.h"

class CellView;
class GameStats;

/// The wanderer's touches on the board. It plays some levels to their end, with good moves, careless ones and
/// boosters, and cuts the others short after a few moves, to save time. The buttons around a dead board still
/// answer, so only these touches can find out that it is dead.
class BoardFingers {
public:
    explicit BoardFingers(Walk& walk)
        : _walk(walk) {}

    /// Before each step; true when a level has come to its end since the last one.
    bool FollowLevel();
    /// Nothing stands between the player and the board.
    static bool IsBoardWaiting();
    bool IsPlayingItOut() const { return _playsItOut && IsBoardWaiting(); }
    /// In a hurry, levels that are cut short end sooner and are mostly won.
    void Play(bool isInHurry);

    /// One line.
    std::string Report() const;

private:
    void PlayOn();
    void CutShort(bool wins);
    void SwipeAnywhere();
    bool ChooseBooster();
    void AimBooster();
    const CellView& AnyCell();

    Walk& _walk;
    Ref<GameStats> _attempt;
    bool _playsItOut = false, _wasCutShort = false, _isOver = false;
    int _vainMoves = 0; ///< in a row
    double _vainSince = 0;
    int _playedOut = 0, _won = 0, _boostersUsed = 0, _cutShort = 0;
};
