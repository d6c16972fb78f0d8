/*
 * Keeps the progress of one goal. Collected chips raise CurrentCount up to the needed number, and
 * chips that an obstacle adds raise the needed number itself. IsCompleted compares the two, and
 * may first ask GameStats for the goal of the obstacle in the same section.
 */
#include "gameplay/level/GameGoal.h"

#include "core/ChipType.h"
#include "gameplay/level/GameStats.h"

#include <algorithm>

namespace {
/// The obstacle whose last hit puts chips of this kind onto the board and raises their goal. UNDEFINED if
/// there is none.
::ChipType MakerOf(::ChipType chip) {
    switch (chip) {
    case ::ChipType::RICE:
        return ::ChipType::RICE_BEAR;
    case ::ChipType::ICE_CREAM:
        return ::ChipType::ICE_CREAM_BUCKET;
    case ::ChipType::PASTRY:
        return ::ChipType::PASTRY_GENERATOR;
    default:
        return ::ChipType::UNDEFINED;
    }
}
} // namespace

// The comparison with SODA adds 1 as a bool, so a soda goal with 2 extra points gets 3.
GameGoal::GameGoal(const GameStats* stats, const LevelGoal& goal)
    : ChipType(goal.Id())
    , AdditionalPointsToPropeller(goal.AdditionalPointsToPropeller() + (goal.Id() == ::ChipType::SODA))
    , GridIndex(goal.GridIndex())
    , _stats(stats)
    , _needCount(goal.ChipCount()) {}

std::unique_ptr<GameGoal> GameGoal::OfMoney(const GameStats* stats) {
    return std::make_unique<GameGoal>(stats, LevelGoal{static_cast<int>(::ChipType::MONEY)});
}

std::unique_ptr<GameGoal> GameGoal::OfTableCloth(const GameStats* stats) {
    auto goal = std::make_unique<GameGoal>(stats, LevelGoal{static_cast<int>(::ChipType::PASTA_WALL), 1});
    // The flag becomes 0 or 1 against a need of 1, so this goal is complete exactly when all cloth
    // goals were.
    goal->CurrentCount = stats->AllTableClothGoalsCompleted();
    return goal;
}

bool GameGoal::IsCumulative() const {
    return ChipType == ::ChipType::MONEY;
}

bool GameGoal::IsCompleted() const {
    if (IsCumulative()) return false;
    const ::ChipType maker = MakerOf(ChipType);
    if (_stats && maker != ::ChipType::UNDEFINED) {
        const GameGoal* before = _stats->GetGoalWithChip(maker, GridIndex);
        // Goes one level deep at most, because no maker in MakerOf has a maker of its own.
        if (before && !before->IsCompleted()) return false;
    }
    return CurrentCount >= _needCount;
}

void GameGoal::OnCollect(::ChipType chipType, int count) {
    if (chipType != ChipType) return;
    const int sum = CurrentCount + count;
    // Surplus is dropped: 9 of 10 plus 3 gives 10, and a chip created afterwards leaves 1 to
    // collect.
    CurrentCount.SetAndSend(IsCumulative() ? sum : std::min(_needCount, sum));
}

void GameGoal::OnCreateNewChip() {
    ++_needCount;
    // The count is the same, but CountLeft has changed, so observers are notified.
    CurrentCount.Send();
}
