#pragma once

#include "devtools/wander/Walk.h"

class CellView;
class GameStats;

/// Plays levels: makes moves, uses boosters, and swipes at random cells. Ends some levels early, to save
/// time.
class BoardFingers {
public:
    explicit BoardFingers(Walk& walk)
        : _walk(walk) {}

    /// Notes which attempt at a level is running. Must be called before each step. True the first time that
    /// the attempt is won or out of moves.
    bool FollowLevel();
    /// True if a level is running, and no window, lesson or input lock keeps the player from a move.
    static bool IsBoardWaiting();
    bool IsPlayingItOut() const { return _playsItOut && IsBoardWaiting(); }
    /// Makes a step in the level, such as a move. With `isInHurry`, more levels are ended early.
    void Play(bool isInHurry);

    /// A line of text with some numbers, such as how many levels were played and won.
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
    int _vainMoves = 0; ///< number of moves in a row that had no effect
    double _vainSince = 0;
    int _playedOut = 0, _won = 0, _boostersUsed = 0, _cutShort = 0;
};
