/*
 * Turns hits on a machine into chips thrown onto the board, as long as the level's goal needs more
 * of them than lie there. CanDrop makes that comparison, and both the effect of a hit and the
 * closed look follow from it. When a hit brings the state to 0, AfterHit refills it and
 * GenerateChips picks random cells. The subclasses decide which cells are fit and how the chip
 * gets there.
 */
#include "gameplay/chips/generators/ChipBaseOpenCloseGeneratorView.h"

#include "core/Utils.h"
#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/covers/ChipRiceIceCreamDoughViews.h"
#include "gameplay/chips/generators/ChipThrow.h"
#include "gameplay/chips/holders/ChipShelfBaseView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipBaseOpenCloseGeneratorView);
COMPONENT_FIELDS(ChipRiceGeneratorView);
COMPONENT_FIELDS(ChipPinkGeneratorView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipRiceGeneratorView>({ChipType::RICE_GENERATOR}),
    ChipsFactory::Know<ChipPinkGeneratorView>({ChipType::PINK_GENERATOR}),
};

void ChipBaseOpenCloseGeneratorView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type,
                                          int state, int param) {
    ChipWithStateView::Init(playfieldView, grid, type, state, param);
    // A headless board skips only the look. Hits ask CanDrop afresh, so throwing doesn't depend on
    // _looksClosed.
    if (GamePlayConst::IsHeadless()) return;
    CheckClose();
    playfieldView->Factory()->OnChipCountChange.Add(this, [this](int, ChipType changed, int) {
        if (changed == GeneratedChip()) CheckClose();
    });
}

// With 5 chips left to collect and 4 undestroyed ones listed, 4 < 5 allows another throw; a fifth
// chip closes the machine. Without a goal for this kind the result is false.
bool ChipBaseOpenCloseGeneratorView::CanDrop() const {
    const int section = Grid()->GridIndex();
    const GameGoal* goal = Playfield()->Stats()->GetGoalWithChip(GeneratedChip(), section);
    const auto& chips = Playfield()->Factory()->GetAllChipsByType(section, GeneratedChip());
    const auto isLeft = [](const ChipBaseView* chip) { return !chip->IsDestroyed(); };
    return goal && std::ranges::count_if(chips, isLeft) < goal->CountLeft();
}

// Drops the promise of the base class, so a caller that awaits this one doesn't wait for the hit
// to play out.
Promise<> ChipBaseOpenCloseGeneratorView::Collect(const CombinationPtr& combination) {
    if (CanDrop()) ChipWithStateView::Collect(combination);
    return Promise<>::Resolved();
}

void ChipBaseOpenCloseGeneratorView::AfterHit() {
    if (CurrentState() > 0) return;
    SetState(MaxState());
    GenerateChips();
    PlayKindSound(0);
}

void ChipBaseOpenCloseGeneratorView::GenerateChips() {
    std::vector<CellView*> candidates;
    for (const auto& cell : Grid()->Cells())
        if (CanThrowAt(*cell)) candidates.push_back(cell);
    // CanDrop is asked before each throw, because both versions of FlyToTarget create their chip
    // before the first co_await, and it counts from then on. If the goal lacks two chips, the
    // third pass stops the loop.
    for (int i = 0; i < GenerateCount && !candidates.empty() && CanDrop(); ++i)
        FlyToTarget(Utils::TakeRandomElement(candidates));
}

void ChipBaseOpenCloseGeneratorView::CheckClose() {
    // The two values are equal just when the look is out of date: closed though it can throw, or
    // open though it can't. Other count changes therefore start no clip.
    if (IsDestroyed() || _looksClosed != CanDrop()) return;
    _looksClosed = !_looksClosed;
    ShowStep(_looksClosed ? "to_finish" : "undo_finish");
}

std::string ChipBaseOpenCloseGeneratorView::RestClip() const {
    return _looksClosed ? "finish" : ChipWithStateView::RestClip();
}

// --- Rice ---

bool ChipRiceGeneratorView::CanThrowAt(const CellView& cell) const {
    if (cell.IsEmpty() || cell.ChipTop() || cell.ChipBottom() || cell.LockedForMovingTo) return false;
    const ChipBaseView* chip = cell.Chip();
    return !chip || (chip->Movable() && !chip->LockedForMoving && !chip->LockedForDestroying);
}

/// Throws rice into a cell. The rice lies there from the start of the flight, hidden and locked, so that no
/// other rice is thrown into the same cell.
Promise<> ChipRiceGeneratorView::FlyToTarget(Ref<CellView> target) {
    const RunningAction action(Playfield(), "ChipRiceGeneratorView.GenerateChips");
    const Ref<ChipBaseView> rice =
        Playfield()->Factory()->Create(Grid(), ChipType::RICE, ChipRiceView::MAX_STATE);
    rice->SetPosition(target->Position());
    target->SetChip(rice, ChipLayer::BOTTOM);
    rice->LockedForDestroying = true;
    rice->Look().Hide(true);
    Missile missile(*this, "Rice", Middle());
    co_await missile.FlyTo(Vector2(target->Position()));
    rice->LockedForDestroying = false;
    rice->Look().Hide(false);
    rice->Appear();
}

// --- Pink ---

bool ChipPinkGeneratorView::CanThrowAt(const CellView& cell) const {
    // CanReach accepts colour chips, but replacing pink with pink would add none to the board.
    return ChipThrow::CanReach(cell) && !As<ChipShelfBaseView>(cell.ChipBottom()) &&
           !cell.GetChipOfType(ChipType::PINK);
}

Promise<> ChipPinkGeneratorView::FlyToTarget(Ref<CellView> target) {
    return ChipThrow::Run({ChipType::PINK, "Pink", "ChipPinkGeneratorView.GenerateChips"}, *this, target);
}
