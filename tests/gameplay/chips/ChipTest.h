#pragma once

#include "gameplay/BoardTest.h"
#include "gameplay/chips/ChipWithStateView.h"
#include "gameplay/chips/PackedState.h"

using enum ChipType;

/// Hits the chips of a small board by hand, one move at a time.
class ChipTest : public BothWaysTest {
protected:
    using Cells = std::initializer_list<Vector2Int>;

    static CellData Cell(ChipType kind, int state = 0, int param = 0, CellData with = {}) {
        return BoardText::Cell(kind, state, param, std::move(with));
    }
    static LevelGoal Goal(ChipType kind, int count) { return {static_cast<int>(kind), count}; }
    /// With one more goal, which keeps the level open.
    void Lay(BoardText text) {
        text.goals.push_back(Goal(PASTA_WALL, 1));
        Play(text);
    }

    void EndMove() {
        Settle();
        Grid().OnMoveEvent.Raise();
    }
    /// One blast that reaches these cells.
    void Blast(Cells cells, int times = 1) {
        for (int i = 0; i < times; ++i) {
            const auto blast = Combination::Of(CombinationType::BOMB_SINGLE);
            for (const Vector2Int cell : cells) Grid().GetCell(cell)->Collect(blast);
            EndMove();
        }
    }
    /// Chips of a colour appear in these empty cells and are taken as one match.
    void Match(ChipType color, Cells cells) {
        const auto match = Combination::Of(CombinationType::MATCH3);
        for (const Vector2Int cell : cells) {
            ChipBaseView* chip = board->Factory()->Create(&Grid(), color);
            chip->SetPosition(cell);
            Grid().GetCell(cell)->SetChip(chip);
            chip->Collect(match);
        }
        EndMove();
    }
    /// An action of the player that hits these cells.
    void Act(Cells cells = {}) {
        Grid().InvokeOnPlayerActionStartEvent(nullptr, nullptr);
        Grid().OnPlayerActionBeforeCollect(true);
        for (const Vector2Int cell : cells) Grid().GetCell(cell)->Collect(nullptr);
        Grid().InvokeOnPlayerActionEndEvent(true);
        EndMove();
    }

    int Taken(ChipType kind) const { return board->Stats()->GetChipCollectedCount(kind); }
    int Live(ChipType kind) const { return board->Factory()->GetChipsCount(kind); }
    int Needed(ChipType kind) const { return board->Stats()->GetGoalWithChip(kind, 0)->NeedCount(); }
    /// As a level would write it; -1 when the cell is empty.
    int State(Vector2Int cell) const { return At(cell) ? At(cell)->SavedState() : -1; }
    ChipType Kind(Vector2Int cell) const { return At(cell) ? At(cell)->Type() : UNDEFINED; }
};
