#include "devtools/editor/EditorBrush.h"

#include "devtools/BoardText.h"
#include "devtools/editor/EditorCellView.h"
#include "engine/data/EnumText.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/PackedState.h"

namespace {
using enum ChipType;

struct Whole {
    ChipType kind;
    int state, param = 0;
};
constexpr int Curtain = PackedState::Of({2, 2}, 10);
constexpr int FourJars = 0x04030201;
constexpr Whole wholeChips[] = {
    {COOKIE, 1},
    {ICE, 1},
    {RICE, 1},
    {AVOCADO, 3},
    {MILK, 2},
    {NUT, 2},
    {CHOCOLATE_BEAR, 5},
    {OVEN, 5},
    {DISHWASHER, 11},
    {FRIDGE, 7},
    {BURGER, 1},
    {SODA, 255},
    {RICE_BEAR, 5},
    {CAT_BOX, 5},
    {SUSHI, 2},
    {ICE_CREAM_BUCKET, 2},
    {PASTRY_GENERATOR, 2},
    {RICE_GENERATOR, 3},
    {PINK_GENERATOR, 3},
    {MIXER_BATTERY, 2},
    {MIXER, 5},
    {MACARON, 9},
    {CAKE_COLORED, 9},
    {SHELF_WITH_JAM, FourJars},
    {BREADSLICER, 1, 4},
    {CANDY_SLICER, 1, 4},
    {CASHBOX, 4, PackedState::Of({2, 2}, 25)},
    {HIDDEN_OBJECT, PackedState::Of({2, 2})},
    {BLINDS_BLUE, Curtain},
    {BLINDS_GREEN, Curtain},
    {BLINDS_RED, Curtain},
    {BLINDS_YELLOW, Curtain},
    {BLINDS_PINK, Curtain},
};

/// Some kinds exist only while bombs go off.
bool CanBePlaced(ChipType kind) {
    return ChipsFactory::Knows(kind) && kind != BOMB_FRAGMENT &&
           (kind < PROPELLER_WITH_TNT || kind > DOUBLE_LIGHT);
}

std::vector<EditorBrush> MakePalette() {
    std::vector<EditorBrush> brushes{
        {"Cell", "chips/cell_light", std::make_shared<CellData>()},
        {"Cell that makes new chips", "ui/icon_arrow_down", std::make_shared<CellData>(CellData{0, 0, 1})},
        {"Hole", "ui/icon_close", EditorCellView::NULL_CELL},
        {"Cell that begins empty", "ui/icon_star_off",
         std::make_shared<CellData>(CellData{static_cast<int>(NO_CHIP)})},
        {"Remove the chip", "ui/icon_minus", EditorCellView::REMOVE_CHIP},
        {"Remove the cover", "ui/icon_arrow_up", EditorCellView::REMOVE_TOP_CHIP},
        {"Remove what lies below", "ui/icon_back", EditorCellView::REMOVE_BOTTOM_CHIP},
        {"Remove what is hidden", "ui/icon_search", EditorCellView::REMOVE_HIDDEN_OBJECT},
    };
    for (const auto& [number, name] : EnumNames<ChipType>::List()) {
        const auto kind = static_cast<ChipType>(number);
        const auto whole = std::ranges::find(wholeChips, kind, &Whole::kind);
        if (!CanBePlaced(kind)) continue;
        brushes.push_back(whole == std::end(wholeChips) ? EditorBrush::Of(kind, 0, 0)
                                                        : EditorBrush::Of(kind, whole->state, whole->param));
    }
    return brushes;
}
} // namespace

const std::vector<EditorBrush>& EditorBrush::All() {
    static const auto all = MakePalette();
    return all;
}

EditorBrush EditorBrush::Of(ChipType kind, int state, int param) {
    return {EnumText(kind), nullptr, std::make_shared<CellData>(BoardText::Cell(kind, state, param)),
            kind,           state,   param};
}
