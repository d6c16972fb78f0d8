/*
 * Runs a box whose things share one colour, which moves on through ColorsSet whenever a player
 * action ends. _currentColorIndex and the list in ChipHolderView must agree on that colour, so
 * ChangeColor updates both. Taking things out is left to the base class.
 */
#include "gameplay/chips/holders/ChipMacaronView.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipsFactory.h"

#include <algorithm>

COMPONENT_FIELDS(ChipMacaronView);

static const bool KNOWN = ChipsFactory::Know<ChipMacaronView>({ChipType::MACARON});

namespace {
constexpr int ColorCount = static_cast<int>(ChipMacaronView::ColorsSet.size());
} // namespace

int ChipMacaronView::GetParamFromColor(ChipColor color) {
    const auto found = std::ranges::find(ColorsSet, color);
    return found == ColorsSet.end() ? -1 : static_cast<int>(found - ColorsSet.begin());
}

ChipColor ChipMacaronView::GetColorFromParam(int param) {
    return param >= 0 && param < ColorCount ? ColorsSet[static_cast<std::size_t>(param)]
                                            : ChipColor::UNDEFINED;
}

void ChipMacaronView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                           int param) {
    ChipHolderView::Init(playfieldView, grid, type, state, param);
    _currentColorIndex = Bounded("colour", param, 0, ColorCount - 1);
    // The state is the number of macarons left: a recorded 4 fills four slots and leaves five
    // UNDEFINED.
    const int count = RecordedState(state) ? Bounded("state", state, 1, MAX_STATE) : MAX_STATE;
    std::vector<ChipColor> macarons(MAX_STATE, ChipColor::UNDEFINED);
    std::fill_n(macarons.begin(), count, CurrentColor());
    Hold(std::move(macarons));
    grid->OnPlayerActionEndEvent.Add(this, &ChipMacaronView::ChangeColor);
}

void ChipMacaronView::ChangeColor() {
    // Read before the index moves, because the replacement searches for the old colour. Index 3
    // wraps to (3 + 1) % 4 = 0, and slots already taken stay UNDEFINED.
    const ChipColor before = CurrentColor();
    _currentColorIndex = (_currentColorIndex + 1) % ColorCount;
    std::vector<ChipColor> macarons = Colors();
    std::ranges::replace(macarons, before, CurrentColor());
    Hold(std::move(macarons));
}

void ChipMacaronView::OnItemTaken(ChipColor) {
    // The slot is already blank here, so adding 1 gives the count before the hit: 9 for the first
    // macaron.
    PlayKindSound(CountLeft() + 1);
    PlayClip("st_2");
}

Promise<> ChipMacaronView::CollectAnimation(const CombinationPtr& combination) {
    ChipHolderView::CollectAnimation(combination);
    return PlayClip("collect");
}
