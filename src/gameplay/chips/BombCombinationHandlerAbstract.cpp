/*
 * Carries out what happens when two bombs are combined. For chooses a handler by the combination's
 * type, and the handler's Run starts the blasts and returns a promise that ends with them. The
 * effects are put together from the two bombs and from extra ones that Create makes, each set off
 * by Collect with the same combination. The handlers find the bombs through the combination's
 * cells, so they look them up before they remove or replace chips.
 */
#include "gameplay/chips/BombCombinationHandlerAbstract.h"

#include "gameplay/board/GridView.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipLineBombView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipTNTBombView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

namespace {
constexpr float MergeSeconds = 0.4f;
constexpr float CarrierSeconds = 0.2f;

template <class Handler>
Keep<BombCombinationHandlerAbstract> MakeHandler(GridView* grid, const CombinationPtr& combination) {
    return Make<Handler>(grid, combination);
}

// Anything that isn't a line bomb gets the carrier with TNT.
ChipType CarrierOf(ChipType bomb) {
    switch (bomb) {
    case ChipType::HORIZONTAL_BOMB:
        return ChipType::PROPELLER_WITH_HORIZONTAL_BOMB;
    case ChipType::VERTICAL_BOMB:
        return ChipType::PROPELLER_WITH_VERTICAL_BOMB;
    default:
        return ChipType::PROPELLER_WITH_TNT;
    }
}

// The first flag keeps other blasts from setting the chip off, the second keeps it where it is.
// RemoveIfLeft can still remove it.
void Lock(ChipBaseView* chip) {
    chip->LockedForDestroying = chip->LockedForMoving = true;
}
/// Removes a swapped bomb, unless something else has set it off meanwhile.
void RemoveIfLeft(const Ref<ChipBombAbstractView>& chip) {
    if (chip && !chip->IsDestroyed()) chip->Remove(0);
}
} // namespace

Keep<BombCombinationHandlerAbstract> BombCombinationHandlerAbstract::For(GridView* grid,
                                                                         const CombinationPtr& combination) {
    switch (combination->Type) {
    case CombinationType::BOMB_LINE_LINE_COMBINATION:
        return MakeHandler<BombCombinationLineAndLineHandler>(grid, combination);
    case CombinationType::BOMB_LINE_TNT_COMBINATION:
        return MakeHandler<BombCombinationLineAndTntHandler>(grid, combination);
    case CombinationType::BOMB_TNT_TNT_COMBINATION:
        return MakeHandler<BombCombinationTntAndTntHandler>(grid, combination);
    case CombinationType::BOMB_LIGHT_TNT_COMBINATION:
    case CombinationType::BOMB_LIGHT_LINE_COMBINATION:
    case CombinationType::BOMB_LIGHT_PROPELLER_COMBINATION:
        // One handler covers all three pairs, because the light ball does the blast and the
        // partner only has to be kept out of it.
        return MakeHandler<BombCombinationLightAndBomb>(grid, combination);
    case CombinationType::BOMB_PROPELLER_PROPELLER_COMBINATION:
        return MakeHandler<BombCombinationPropellerAndPropellerHandler>(grid, combination);
    case CombinationType::BOMB_PROPELLER_TNT_COMBINATION:
    case CombinationType::BOMB_PROPELLER_LINE_HORIZONTAL_COMBINATION:
    case CombinationType::BOMB_PROPELLER_LINE_VERTICAL_COMBINATION:
        return MakeHandler<BombCombinationPropellerAndBombHandler>(grid, combination);
    case CombinationType::BOMB_LIGHT_LIGHT_COMBINATION:
        return MakeHandler<BombCombinationLightAndLightHandler>(grid, combination);
    default:
        // For a type that isn't a pair of bombs there is no handler, so callers must expect null.
        return nullptr;
    }
}

// Looks into the cell at each call. After a chip has been removed or replaced, the answer can be
// different or null.
ChipBombAbstractView* BombCombinationHandlerAbstract::ChipTo() const {
    return As<ChipBombAbstractView>(_combination->ToCell->Chip());
}
ChipBombAbstractView* BombCombinationHandlerAbstract::ChipFrom() const {
    return As<ChipBombAbstractView>(_combination->FromCell->Chip());
}

// Returns null if the grid has no cell at the position, which matters to callers that aim beside
// the bombs. Only the bomb's position is set here. To make it the cell's chip, the caller uses
// SetChip, as the handler for two light balls does.
ChipBombAbstractView* BombCombinationHandlerAbstract::Create(ChipType type, Vector2Int position) const {
    if (!_grid->GetCell(position)) return nullptr;
    ChipBaseView* bomb = _grid->Playfield()->Factory()->Create(_grid, type);
    bomb->SetPosition(position);
    return As<ChipBombAbstractView>(bomb);
}

void BombCombinationHandlerAbstract::ShowMeeting() const {
    ChipTo()->Look().MeetBomb();
}

// Starts four blasts from the target cell: a row, a column and the two diagonals.
Promise<> BombCombinationLineAndLineHandler::Run() {
    ChipBombAbstractView* centre = ChipTo();
    const Vector2Int place = centre->Position();
    ChipFrom()->Remove(0);
    // Only the target bomb's direction counts. It blasts along its own line and a new bomb takes
    // the other, so two horizontal bombs still make a cross.
    const bool isVertical = centre->Type() == ChipType::VERTICAL_BOMB;
    std::vector<Promise<>> endings;
    endings.push_back(Create(isVertical ? ChipType::HORIZONTAL_BOMB : ChipType::VERTICAL_BOMB, place)
                          ->Collect(_combination));
    const int level = centre->Level();
    // Collect may let go of the bomb, so it is kept alive for CreateFragments. Its level and place
    // are read beforehand for the same reason.
    const Keep<ChipBombAbstractView> held = centre;
    endings.push_back(centre->Collect(_combination));
    held->CreateFragments(place, level);
    for (const Vector2Int diagonal : {Vector2Int{1, 1}, Vector2Int{1, -1}}) {
        auto* bomb = As<ChipLineBombView>(
            Create(diagonal.y > 0 ? ChipType::VERTICAL_BOMB : ChipType::HORIZONTAL_BOMB, place));
        // Replaces the line bomb's usual direction, and has to happen before Collect starts the
        // blast.
        bomb->SetDeltas(diagonal);
        endings.push_back(bomb->Collect(_combination));
    }
    return AllSettled(endings);
}

Promise<> BombCombinationLineAndTntHandler::Run() {
    const Ref<ChipBombAbstractView> chipFrom = ChipFrom(), chipTo = ChipTo();
    // Read before the wait, because the target bomb may be gone afterwards.
    const Vector2Int place = chipTo->Position();
    RunningAction action(_grid->Playfield(), "BombCombinationLineAndTntHandler");
    ShowMeeting();
    // During the merge the bombs are only kept from moving. They can still be set off, which is
    // why the Refs are tested after the wait.
    chipFrom->LockedForMoving = chipTo->LockedForMoving = true;
    // At a scale of 1 the merge takes 0.4 seconds. At 0 there is no wait and the blasts start at
    // once.
    const float seconds = MergeSeconds * GamePlayConst::TIME_SCALE();
    chipFrom->Look().MergeWith(chipTo->Owner(), seconds);
    if (seconds > 0) co_await DelayedCall::Wait(seconds, _grid);

    for (const auto& chip : {chipFrom, chipTo})
        if (chip) Lock(chip); // the line bombs made below must not set these two off
    std::vector<Promise<>> endings;
    // Makes three columns and three rows around the place. For i = 0, 1, 2 the step is (-1,0),
    // (0,0), (1,0) with vertical bombs, and for i = 3, 4, 5 it is (0,-1), (0,0), (0,1) with
    // horizontal ones. Where a neighbouring cell doesn't exist, its line is left out, so four
    // remain in a corner.
    for (int i = 0; i < 6; ++i) {
        const bool isRow = i >= 3;
        const Vector2Int step = isRow ? Vector2Int{0, i - 4} : Vector2Int{i - 1, 0};
        if (auto* bomb = Create(isRow ? ChipType::HORIZONTAL_BOMB : ChipType::VERTICAL_BOMB, place + step))
            endings.push_back(bomb->Collect(_combination));
    }
    // The stronger of the two levels decides the fragments. If either bomb has gone meanwhile,
    // there are none.
    if (chipFrom && chipTo) chipTo->CreateFragments(place, std::max(chipFrom->Level(), chipTo->Level()));
    RemoveIfLeft(chipFrom);
    RemoveIfLeft(chipTo);
    action.Release();
    co_await AllSettled(endings);
}

Promise<> BombCombinationTntAndTntHandler::Run() {
    auto* centre = As<ChipTNTBombView>(ChipTo());
    const Ref<ChipBombAbstractView> other = ChipFrom();
    ShowMeeting();
    // Has to be set before Collect. The target bomb alone does the whole blast with this force.
    centre->Force = ChipTNTBombView::DOUBLE_TNT_FORCE;
    other->Look().Hide(true);
    // The second bomb stays in its cell, hidden and locked, so that the blast doesn't set it off
    // as well. It is removed when the blast is over.
    Lock(other);
    centre->CreateFragments(centre->Position());
    const std::vector<Promise<>> ending{centre->Collect(_combination)};
    co_await AllSettled(ending);
    RemoveIfLeft(other);
}

Promise<> BombCombinationLightAndBomb::Run() {
    Ref<ChipBombAbstractView> ball = ChipTo(), partner = ChipFrom();
    ShowMeeting();
    // The ball may have been in either cell. If it was in FromCell, the chips change places, so
    // that the blast starts from ToCell in both cases.
    if (ball->Type() != ChipType::LIGHTBALL) {
        std::swap(ball, partner);
        _combination->FromCell->SetChipWithoutRefill(partner);
        _combination->ToCell->SetChipWithoutRefill(ball);
        // The positions have to follow the cells, or chip and cell would disagree when the ball is
        // collected.
        partner->SetPosition(_combination->FromCell->Position());
        ball->SetPosition(_combination->ToCell->Position());
    }
    partner->Look().Hide(true);
    Lock(partner);
    const std::vector<Promise<>> ending{ball->Collect(_combination)};
    co_await AllSettled(ending);
    RemoveIfLeft(partner);
}

Promise<> BombCombinationLightAndLightHandler::Run() {
    const Ref<CellView> cells[] = {_combination->FromCell, _combination->ToCell};
    ShowMeeting();
    ChipBombAbstractView* ball = ChipTo();
    ChipBombAbstractView* other = ChipFrom();
    ChipBombAbstractView* both = Create(ChipType::DOUBLE_LIGHT, ball->Position());
    // From here on ChipTo would return the new bomb. That is why both balls were looked up before.
    cells[1]->SetChip(both);
    // No chip falls into these cells before the blast is over.
    for (const auto& cell : cells) cell->LockedForMovingTo = true;
    other->Remove(0);
    ball->Remove(0);
    const std::vector<Promise<>> ending{both->Collect(_combination)};
    co_await AllSettled(ending);
    for (const auto& cell : cells) {
        // The lock has to be lifted before CheckEmpty, so that the cell can take chips again when
        // it is checked.
        cell->LockedForMovingTo = false;
        cell->CheckEmpty();
    }
}

Promise<> BombCombinationPropellerAndBombHandler::Run() {
    ChipBombAbstractView* centre = ChipTo();
    ChipBombAbstractView* other = ChipFrom();
    // The propeller may be in either cell. The partner is the other bomb, and it decides what the
    // carrier brings along.
    const ChipType partner = centre->Type() == ChipType::PROPELLER ? other->Type() : centre->Type();
    const Vector2Int place = centre->Position();
    ShowMeeting();
    const float seconds = CarrierSeconds * GamePlayConst::TIME_SCALE();
    // The type and place are already read at this point. Both bombs take up to 0.2 seconds to go,
    // but the carrier sets off at once.
    centre->Remove(seconds);
    other->Remove(seconds);
    return Create(CarrierOf(partner), place)->Collect(_combination);
}

Promise<> BombCombinationPropellerAndPropellerHandler::Run() {
    const Ref<ChipBombAbstractView> centre = ChipTo();
    const Vector2Int place = centre->Position();
    ShowMeeting();
    ChipFrom()->Remove(0);
    std::vector<Promise<>> endings;
    // Two new propellers join the target bomb, which makes three.
    for (int i = 0; i < 2; ++i) endings.push_back(Create(ChipType::PROPELLER, place)->Collect(_combination));
    // The new propellers may already have removed the target bomb. Then only two are set off.
    if (centre) endings.push_back(centre->Collect(_combination));
    return AllSettled(endings);
}
