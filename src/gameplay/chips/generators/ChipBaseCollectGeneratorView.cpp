#include "gameplay/chips/generators/ChipBaseCollectGeneratorView.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/covers/ChipRiceIceCreamDoughViews.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipBaseCollectGeneratorView);
COMPONENT_FIELDS(ChipRiceBearView);
COMPONENT_FIELDS(ChipPastryGeneratorView);
COMPONENT_FIELDS(ChipIceCreamBucketView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipRiceBearView>({ChipType::RICE_BEAR}),
    ChipsFactory::Know<ChipPastryGeneratorView>({ChipType::PASTRY_GENERATOR}),
    ChipsFactory::Know<ChipIceCreamBucketView>({ChipType::ICE_CREAM_BUCKET}),
};

namespace {
constexpr float DelayBetweenGeneration = 0.1f; ///< seconds for each cell of distance from the obstacle
} // namespace

void ChipBaseCollectGeneratorView::AfterHit() {
    if (IsDestroyed()) SowAround();
}

GameGoal* ChipBaseCollectGeneratorView::SownGoal() const {
    return Playfield()->Stats()->GetGoalWithChip(GeneratorChipType(), Grid()->GridIndex());
}

Promise<> ChipBaseCollectGeneratorView::SowAround() {
    std::vector<Promise<>> sown;
    for (int x = X() - 1; x <= X() + Width(); ++x)
        for (int y = Y() - 1; y <= Y() + Height(); ++y) {
            CellView* cell = Grid()->GetCell({x, y});
            if (cell && !cell->IsEmpty() && (!cell->Chip() || cell->Chip()->IsDestroyable()))
                sown.push_back(SowLater(cell));
        }
    co_await AllSettled(sown);
    // Notifies the goal's observers, because the goal is perhaps reached now that the obstacle is gone: see
    // GameGoal::IsCompleted.
    if (GameGoal* goal = SownGoal()) goal->CurrentCount.Send();
}

/// Puts a new chip into the cell after a delay, if there is room. The RunningAction keeps the level from
/// being won during the delay.
Promise<> ChipBaseCollectGeneratorView::SowLater(Ref<CellView> cell) {
    const RunningAction action(Playfield(), SowTag);
    const float distance = Vector2(cell->Position() - Position()).Length();
    const float seconds = distance * DelayBetweenGeneration + TimeToFreeCell();
    // Waits even on a headless board. Otherwise, the match that has just destroyed the generator would also
    // take some of the new chips.
    co_await (GamePlayConst::IsHeadless() ? Grid()->AfterFall()
                                          : Wait(seconds * GamePlayConst::TIME_SCALE()));
    CreateChipCallback(*cell);
}

void ChipBaseCollectGeneratorView::CreateChipCallback(CellView& cell) {
    if (!cell.ChipBottom()) Sow(cell, ChipLayer::BOTTOM);
}

void ChipBaseCollectGeneratorView::Sow(CellView& cell, ChipLayer layer, int state) {
    if (GameGoal* goal = SownGoal()) goal->OnCreateNewChip();
    Put(cell, layer, state);
}

void ChipBaseCollectGeneratorView::Put(CellView& cell, ChipLayer layer, int state) {
    ChipBaseView* chip = Playfield()->Factory()->Create(Grid(), GeneratorChipType(), state);
    chip->SetPosition(cell.Position());
    cell.SetChip(chip, layer);
    chip->Appear();
}

/// Puts two layers of rice into the cell if its bottom layer is free. A single layer of rice that already
/// lies there gets a second one, which doesn't raise the goal.
void ChipRiceBearView::CreateChipCallback(CellView& cell) {
    if (!cell.ChipBottom()) return Sow(cell, ChipLayer::BOTTOM, ChipRiceView::MAX_STATE);
    auto* rice = As<ChipRiceView>(cell.ChipBottom());
    if (!rice || rice->CurrentState() != 1) return;
    rice->Remove(0);
    Put(cell, ChipLayer::BOTTOM, ChipRiceView::MAX_STATE);
}

void ChipPastryGeneratorView::CreateChipCallback(CellView& cell) {
    if (!cell.ChipTop() && (!cell.Chip() || cell.Chip()->IsSingle())) Sow(cell, ChipLayer::TOP);
}
