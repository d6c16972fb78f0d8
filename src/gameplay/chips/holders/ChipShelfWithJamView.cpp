/*
 * Turns the packed state of a shelf into a list of jar colours and back. `Init` unpacks the state,
 * puts each colour into the valid range and hands the list to the base class with `Hold`. Saving
 * packs the list from `Colors()` again, so the integer is needed only at those two ends.
 */
#include "gameplay/chips/holders/ChipShelfWithJamView.h"

#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/PackedState.h"

#include <algorithm>

COMPONENT_FIELDS(ChipShelfWithJamView);

static const bool KNOWN = ChipsFactory::Know<ChipShelfWithJamView>({ChipType::SHELF_WITH_JAM});

// Bytes of 0 are skipped, so the list closes up: the bytes 1, 0, 3, 0 give two colours, and
// packing those again gives 1, 3, 0, 0.
std::vector<ChipColor> ChipShelfWithJamView::ConvertItemStateToColors(int state) {
    std::vector<ChipColor> colors;
    for (int i = 0; i < MaxJars; ++i)
        if (const int color = PackedState::Byte(state, i)) colors.push_back(static_cast<ChipColor>(color));
    return colors;
}

// Always returns `MaxJars` entries, and byte i stays at index i, so a place in the list keeps its
// meaning.
std::vector<ChipColor> ChipShelfWithJamView::ConvertItemStateToColorsInEditor(int state) {
    std::vector<ChipColor> colors(MaxJars, ChipColor::RED);
    for (int i = 0; i < MaxJars; ++i)
        if (const int color = PackedState::Byte(state, i))
            colors[static_cast<std::size_t>(i)] = static_cast<ChipColor>(color);
    return colors;
}

// Expects at most `MaxJars` colours. The remainder keeps the byte index between 0 and 3.
int ChipShelfWithJamView::ConvertColorsToItemState(std::span<const ChipColor> colors) {
    int state = 0, place = 0;
    for (const ChipColor color : colors)
        state |= PackedState::InByte(static_cast<int>(color), place++ % MaxJars);
    return state;
}

void ChipShelfWithJamView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                                int param) {
    ChipHolderView::Init(playfieldView, grid, type, state, param);
    auto jars = ConvertItemStateToColors(state);
    // `Bounded` logs this colour as wrong, and replaces it.
    if (jars.empty()) jars.push_back(ChipColor::UNDEFINED);
    for (ChipColor& jar : jars)
        jar = static_cast<ChipColor>(Bounded("jar colour", static_cast<int>(jar),
                                             ChipTypeUtils::MIN_COLOR_CHIP, ChipTypeUtils::MAX_COLOR_CHIP));
    Hold(std::move(jars));
}

void ChipShelfWithJamView::OnItemTaken(ChipColor) {
    PlayKindSound(0);
    PlayClip("collect_jar");
}

Promise<> ChipShelfWithJamView::CollectAnimation(const CombinationPtr& combination) {
    ChipHolderView::CollectAnimation(combination);
    return PlayClip("collect");
}
