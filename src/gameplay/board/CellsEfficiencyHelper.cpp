/*
 * Adds up for each cell of a grid what a hit there would gain. Both goal scorings run through
 * Score, which collects the open goals and the chips that must get down once, gives a cell one
 * point for helping such a chip and one for blinds, and takes the goal's part from the function
 * passed in. The mixer scoring ignores goals. A cell to which a propeller already flies scores 0
 * in the goal scorings, so the list of flights, kept between calls, steers later choices to other
 * targets.
 */
#include "gameplay/board/CellsEfficiencyHelper.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

namespace {
constexpr ChipLayer layers[] = {ChipLayer::COMMON, ChipLayer::BOTTOM, ChipLayer::TOP};

bool CanBeHit(const ChipBaseView* chip) {
    return chip && !chip->IsDestroyed() && !chip->LockedForDestroying;
}

/// Calls the action for the main, the bottom and the top chip of the cell, or only for the top chip if that
/// isn't honey.
template <class F>
void ForEachReachable(const CellView& cell, F&& action) {
    for (const ChipLayer layer : layers) {
        if (layer != ChipLayer::TOP && !cell.IsOpenForMatch()) continue;
        if (const ChipBaseView* chip = cell.GetChip(layer)) action(*chip);
    }
}

/// The rice that covers a hidden object in this cell, if the goal asks for hidden objects. Else null.
const ChipBaseView* CoverOfHiddenObject(const CellView& cell, const GameGoal& goal) {
    if (goal.ChipType != ChipType::HIDDEN_OBJECT) return nullptr;
    const ChipBaseView* hidden = cell.ChipBottomHidden();
    const ChipBaseView* cover = cell.ChipBottom();
    return hidden && !hidden->IsDestroyed() && cover && cover->Type() == ChipType::RICE ? cover : nullptr;
}
} // namespace

void CellsEfficiencyHelper::OnPropellerEndFly(Vector2Int target) {
    // Only one entry is removed. If two flights share a target, the cell stays marked until the
    // second one ends, and an unknown target changes nothing.
    const auto found = std::ranges::find(_currentPropellerTargets, target);
    if (found != _currentPropellerTargets.end()) _currentPropellerTargets.erase(found);
}

bool CellsEfficiencyHelper::IsPropellerFlyTo(const CellView& target) const {
    // A hole counts as taken, which keeps its score at 0.
    if (target.IsEmpty()) return true;
    const ChipBaseView* chip = target.Chip();
    return std::ranges::any_of(_currentPropellerTargets, [&](Vector2Int place) {
        // If `IsLockingWhenStateChanging` is true, a flight to one of the chip's cells counts as a flight to
        // all of them.
        return place == target.Position() ||
               (chip && chip->IsLockingWhenStateChanging() && _gridView.GetChip(place) == chip);
    });
}

template <class F>
CellsEfficiencyHelper::Scores CellsEfficiencyHelper::Score(F&& scoreForGoal) const {
    std::vector<const GameGoal*> goals;
    for (const auto& goal : _gridView.Playfield()->Stats()->Goals())
        if (goal->GridIndex == _gridView.GridIndex() && !goal->IsCompleted()) goals.push_back(goal.get());
    const auto allMoveDown = AllMoveDownChips();

    Scores scores;
    scores.reserve(_gridView.Cells().size());
    for (const auto& cell : _gridView.Cells()) {
        // The entry is added before the cell can be skipped, or later scores would belong to the
        // wrong cells.
        int& score = scores.emplace_back(0);
        if (IsPropellerFlyTo(*cell)) continue;
        score += !allMoveDown.empty() && IsChipAffectedForMoveDown(allMoveDown, *cell);
        score += IsChipAffectedForBlinds(*cell);
        for (const GameGoal* goal : goals) score += scoreForGoal(*cell, *goal);
    }
    return scores;
}

CellsEfficiencyHelper::Scores CellsEfficiencyHelper::GetCellsEffectivity() const {
    return Score([this](const CellView& cell, const GameGoal& goal) { return PointsForGoal(cell, goal); });
}

CellsEfficiencyHelper::Scores CellsEfficiencyHelper::GetCellsEffectivityPropeller() const {
    return Score([this](const CellView& cell, const GameGoal& goal) { return WeightForGoal(cell, goal); });
}

CellsEfficiencyHelper::Scores CellsEfficiencyHelper::GetMixerCellsEffectivity() const {
    Scores scores;
    for (const auto& cell : _gridView.Cells()) {
        int& score = scores.emplace_back(0);
        ForEachReachable(*cell, [&](const ChipBaseView& chip) {
            if (!CanBeHit(&chip) || !chip.IsHitUseful() || ChipTypeUtils::IsColor(chip.Type())) return;
            score += chip.GetPropellerWeight();
        });
    }
    return scores;
}

int CellsEfficiencyHelper::PointsForGoal(const CellView& cell, const GameGoal& goal) const {
    int points = CoverOfHiddenObject(cell, goal) != nullptr;
    ForEachReachable(cell, [&](const ChipBaseView& chip) {
        const bool isGoalChip = chip.Type() == goal.ChipType;
        // A useful shelf item of the goal's type gets this point besides 1 +
        // AdditionalPointsToPropeller below: 2 in all if there are no additional points. It keeps
        // this one even while it can't be hit, as the test for that comes after.
        if (isGoalChip && chip.IsShelfItem() && chip.IsHitUseful()) ++points;
        if (!CanBeHit(&chip) || (!chip.IsHitUseful() && !chip.IsShelfItem())) return;
        points += isGoalChip ? 1 + goal.AdditionalPointsToPropeller : chip.PointsForGoal(goal.ChipType);
    });
    return points;
}

int CellsEfficiencyHelper::WeightForGoal(const CellView& cell, const GameGoal& goal) const {
    const ChipBaseView* cover = CoverOfHiddenObject(cell, goal);
    int weight = cover ? cover->GetPropellerWeight() : 0;
    ForEachReachable(cell, [&](const ChipBaseView& chip) {
        if (!CanBeHit(&chip) || !chip.IsHitUseful()) return;
        // With a weight of 5 and 3 additional points, a chip of the goal's type adds 8, but a
        // shelf item of that type, or another chip that serves the goal, adds 5.
        if (chip.Type() == goal.ChipType)
            weight += chip.GetPropellerWeight() + (chip.IsShelfItem() ? 0 : goal.AdditionalPointsToPropeller);
        else if (chip.ServesGoal(goal.ChipType))
            weight += chip.GetPropellerWeight();
    });
    return weight;
}

// --- Chips that must get down ---

std::vector<const ChipBaseView*> CellsEfficiencyHelper::AllMoveDownChips() const {
    const auto mustGetDown = [](ChipType type) {
        return type == ChipType::CAT || type == ChipType::HAMSTER || type == ChipType::CHOCOLATE_BEAR;
    };
    std::vector<const ChipBaseView*> chips;
    // A bear that covers several cells is listed once for each of them. That changes no score, as
    // the list is only asked whether any chip in it matches.
    for (const auto& cell : _gridView.Cells())
        if (const ChipBaseView* chip = cell->Chip();
            chip && !chip->IsDestroyed() && mustGetDown(chip->Type()))
            chips.push_back(chip);
    return chips;
}

bool CellsEfficiencyHelper::IsChipAffectedForMoveDown(const std::vector<const ChipBaseView*>& allMoveDown,
                                                      const CellView& cell) const {
    // Under a blind, the hit would land on the blind and not on the chip in the way.
    if (!CanBeHit(cell.Chip()) || (cell.ChipTop() && ChipTypeUtils::IsBlind(cell.ChipTop()->Type())))
        return false;
    return std::ranges::any_of(allMoveDown, [&](const ChipBaseView* chip) {
        // For a cat or hamster, a chip anywhere below in its column counts. A bear at 2:5 with
        // width 2 needs columns 2 and 3 free: if row 4 is clear and a chip lies at 3:3,
        // GetBearFirstRow gives 3, and only chips in row 3 of these columns count.
        if (chip->Type() != ChipType::CHOCOLATE_BEAR) return chip->X() == cell.X() && chip->Y() > cell.Y();
        const int column = cell.X() - chip->X();
        return column >= 0 && column < chip->Width() && cell.Y() == GetBearFirstRow(*chip);
    });
}

/// The highest row below the bear in which a chip is in its way, or -1 if there is none.
int CellsEfficiencyHelper::GetBearFirstRow(const ChipBaseView& bear) const {
    for (int y = bear.Y() - 1; y >= 0; --y)
        for (int x = bear.X(); x < bear.X() + bear.Width(); ++x)
            if (const ChipBaseView* chip = _gridView.GetChip({x, y}); chip && chip != &bear) return y;
    // No cell has this row, so the comparison in IsChipAffectedForMoveDown fails for all of them.
    return -1;
}

bool CellsEfficiencyHelper::IsChipAffectedForBlinds(const CellView& cell) const {
    const ChipBaseView* chip = cell.Chip();
    if (!CanBeHit(chip) || chip->MatchColor() == ChipColor::UNDEFINED) return false;
    if (cell.ChipTop() && ChipTypeUtils::IsBlind(cell.ChipTop()->Type())) return false;
    // The blinds may lie anywhere in the grid; one that can still be hit is enough to give the
    // point to a chip of its colour.
    const auto blinds = ChipTypeUtils::BlindsOf(chip->MatchColor());
    const auto& all = _gridView.Playfield()->Factory()->GetAllChipsByType(_gridView.GridIndex(), blinds);
    return std::ranges::any_of(all, CanBeHit);
}
