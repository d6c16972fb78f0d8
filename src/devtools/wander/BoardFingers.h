#pragma once

#include "devtools/wander/Walk.h"

class CellView;
class GameStats;

/// Makes the random taps and swipes on a level's board. Some levels are played to their end. The others are
/// ended early, to save time.
class BoardFingers {
public:
    explicit BoardFingers(Walk& walk)
        : _walk(walk) {}

    /// Notes which attempt at a level is running. Must be called before each step. True if a level has ended
    /// since the last call.
    bool FollowLevel();
    /// True if a level is running, and no window, lesson or input lock keeps the player from a move.
    static bool IsBoardWaiting();
    bool IsPlayingItOut() const { return _playsItOut && IsBoardWaiting(); }
    /// Makes a move, uses a booster, or ends the level early. With `isInHurry`, more levels are ended early.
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
