#pragma once

#include "config/levels/LevelGoal.h"
#include "engine/core/Observable.h"

#include <memory>

class GameStats;

/// A goal of a level that is being played: a kind of chip, the number that the player needs, and the number
/// collected so far.
class GameGoal {
public:
    GameGoal(const GameStats* stats, const LevelGoal& goal);
    /// Creates the goal that counts coins in the finale. This goal is never reached.
    static std::unique_ptr<GameGoal> OfMoney(const GameStats* stats);
    /// Creates a single goal that stands for the goals of all sections with a table cloth, which are all
    /// sections except the lowest.
    static std::unique_ptr<GameGoal> OfTableCloth(const GameStats* stats);

    const ::ChipType ChipType;
    /// The number of collected chips that count for this goal. Observers may also be notified when the number
    /// stays the same.
    Observable<int> CurrentCount;
    const int AdditionalPointsToPropeller;
    const int GridIndex;

    int NeedCount() const { return _needCount; }
    int CountLeft() const { return _needCount - CurrentCount; }
    bool IsCumulative() const;
    /// True if the player has collected enough chips. Always false for coins. If the section also has a goal
    /// for the obstacle that makes these chips, that goal must be reached, too.
    bool IsCompleted() const;

    void OnCollect(::ChipType chipType, int count);
    /// Raises the needed number by one, because an obstacle puts another chip of this kind onto the board.
    void OnCreateNewChip();

private:
    const GameStats* _stats;
    int _needCount;
};
