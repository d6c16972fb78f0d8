/*
 * Sends hits from the bomb's cell outward in two opposite directions, each cell a little later
 * than the one before it. Init chooses a row or a column through _deltas, and CollectLine just
 * follows that step, so the same loop serves a direction set through SetDeltas. Outside headless
 * mode, the result waits for both the clip and the effect.
 */
#include "gameplay/chips/ChipLineBombView.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

#include <cstdlib>

COMPONENT_FIELDS(ChipLineBombView);

static const bool KNOWN =
    ChipsFactory::Know<ChipLineBombView>({ChipType::HORIZONTAL_BOMB, ChipType::VERTICAL_BOMB});

namespace {
constexpr float SecondsPerCell = 0.05f;
/// After a hit by a HORIZONTAL_BOMB, a cell usually stays occupied for at least so many seconds.
constexpr float RowTimeToFreeCell = 0.3f;
} // namespace

void ChipLineBombView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                            int param) {
    ChipBombAbstractView::Init(playfieldView, grid, type, state, param);
    // Init overwrites the direction, so SetDeltas has to be called after it.
    _deltas = type == ChipType::HORIZONTAL_BOMB ? Vector2Int{1, 0} : Vector2Int{0, 1};
}

Promise<> ChipLineBombView::CollectAnimation(const CombinationPtr& combination) {
    ChipBombAbstractView::CollectAnimation(combination);
    const auto hits = Combination::Of(CombinationType::BOMB_SINGLE);
    if (GamePlayConst::IsHeadless()) return CollectLine(hits);

    const std::vector<Promise<>> endings{PlayClip("collect"), CollectLine(hits)};
    // For two swapped line bombs, BombCombinationLineAndLineHandler creates the fragments.
    if (!combination || combination->Type == CombinationType::BOMB_SINGLE) CreateFragments(Position());
    return AllSettled(endings);
}

Promise<> ChipLineBombView::CollectLine(const CombinationPtr& combination) {
    const GridView* grid = Playfield()->Grid();
    const float timeToFree = Type() == ChipType::HORIZONTAL_BOMB ? RowTimeToFreeCell : 0;
    for (const int sign : {-1, 1}) {
        const Vector2Int step = _deltas * sign;
        // Of the two directions, only the first one hits the bomb's own cell.
        Vector2Int place = sign < 0 ? Position() : Position() + step;
        // For a HORIZONTAL_BOMB at x = 3, the first pass hits x = 3, 2, 1, 0 after 0, 0.05, 0.1
        // and 0.15 seconds; the second starts at x = 4 after 0.05. A pass ends where GetCell gives
        // null.
        for (float delay = sign < 0 ? 0 : SecondsPerCell; CellView* cell = grid->GetCell(place);
             place += step, delay += SecondsPerCell)
            cell->CollectAfter(delay, combination, timeToFree);
    }
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    Look().FlyApart(_deltas);
    // An axis with a delta of 0 adds nothing. For a row bomb at x = 3 on 9 columns, reach is
    // max(6, 3) = 6, and the wait is (6 + 1) * 0.1 = 0.7 seconds.
    const int reach = std::max({std::abs(_deltas.x * (grid->Width() - X())), std::abs(_deltas.x * X()),
                                std::abs(_deltas.y * (grid->Height() - Y())), std::abs(_deltas.y * Y())});
    return DelayedCall::Wait(static_cast<float>(reach + 1) * SPEED, this);
}
