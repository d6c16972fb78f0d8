#pragma once

#include "config/levels/LevelGoal.h"
#include "engine/core/Observable.h"

#include <memory>

class GameStats;

/// One goal of a level while it is played.
class GameGoal {
public:
    GameGoal(const GameStats* stats, const LevelGoal& goal);
    /// What is collected for its own sake, when the level is won already.
    static std::unique_ptr<GameGoal> OfMoney(const GameStats* stats);
    /// All goals of the sections that lie under a table cloth, as one.
    static std::unique_ptr<GameGoal> OfTableCloth(const GameStats* stats);

    const ::ChipType ChipType;
    /// Tells everybody also when a count was asked for that changed nothing.
    Observable<int> CurrentCount;
    const int AdditionalPointsToPropeller;
    const int GridIndex;

    int NeedCount() const { return _needCount; }
    int CountLeft() const { return _needCount - CurrentCount; }
    bool IsCumulative() const;
    /// A goal of chips that a machine makes stays open as long as the machine's own.
    bool IsCompleted() const;

    void OnCollect(::ChipType chipType, int count);
    /// A machine made one more chip that counts.
    void OnCreateNewChip();

private:
    const GameStats* _stats;
    int _needCount;
};
