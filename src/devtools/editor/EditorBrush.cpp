/*
 * Builds the level editor's palette and makes brushes from chip kinds. The fixed entries for cells
 * and removal come first, followed by one brush for each chip kind that has a known layer. The
 * removing entries must hold the very pointers of `EditorCellView`, since the cell recognises them
 * by address. `Of` also serves the number fields, which need a new brush whenever a state or
 * parameter is typed.
 */
#include "devtools/editor/EditorBrush.h"

#include "core/ChipKinds.h"
#include "core/ChipType.h"
#include "devtools/editor/EditorCellView.h"
#include "engine/data/EnumText.h"
#include "gameplay/board/BoardText.h"

#include <algorithm>
#include <utility>

namespace {
/// The palette's pictures for kinds whose usual picture shows only the chip's content, such as the toast of a
/// toaster.
constexpr std::pair<ChipType, const char*> HOLDERS[] = {
    {ChipType::TOASTER, "chips/toaster"},
    {ChipType::DISHWASHER, "chips/dishwasher_11"},
    {ChipType::SHELF_WITH_JAM, "chips/shelf_with_jam"},
    {ChipType::SODA, "chips/soda"},
    {ChipType::MACARON, "chips/macaron_box"},
    {ChipType::FRIDGE, "chips/fridge_7"},
};

const char* PictureOf(ChipType kind) {
    const auto* holder = std::ranges::find(HOLDERS, kind, &std::pair<ChipType, const char*>::first);
    return holder == std::end(HOLDERS) ? nullptr : holder->second;
}

std::vector<EditorBrush> MakePalette() {
    std::vector<EditorBrush> brushes{
        {"Cell", "chips/cell_light", std::make_shared<CellData>()},
        {"Cell that makes new chips", "ui/icon_arrow_down", std::make_shared<CellData>(CellData{0, 0, 1})},
        {"Hole", "ui/icon_close", EditorCellView::NULL_CELL},
        {"Cell that begins empty", "ui/icon_star_off",
         std::make_shared<CellData>(CellData{static_cast<int>(ChipType::NO_CHIP)})},
        {"Remove the chip", "ui/icon_minus", EditorCellView::REMOVE_CHIP},
        {"Remove the cover", "ui/icon_arrow_up", EditorCellView::REMOVE_TOP_CHIP},
        {"Remove what lies below", "ui/icon_back", EditorCellView::REMOVE_BOTTOM_CHIP},
        {"Remove what is hidden", "ui/icon_search", EditorCellView::REMOVE_HIDDEN_OBJECT},
    };
    // The palette leaves out the double light ball, which exists only while it goes off.
    for (const ChipKind& kind : ChipKind::All())
        if (kind.place.layer != ChipLayer::UNKNOWN && kind.type != ChipType::DOUBLE_LIGHT)
            brushes.push_back(EditorBrush::Of(kind.type, kind.state, kind.param));
    return brushes;
}
} // namespace

const std::vector<EditorBrush>& EditorBrush::All() {
    // Built at the first call and not during static initialisation, because `MakePalette` copies
    // pointers that another source file initialises, and the order between source files isn't
    // fixed. The list doesn't change afterwards, so references to its brushes stay valid. The
    // palette's buttons rely on that.
    static const auto all = MakePalette();
    return all;
}

// The name depends on the kind alone. A brush remade with other numbers therefore keeps its name,
// by which the palette finds the button to mark.
EditorBrush EditorBrush::Of(ChipType kind, int state, int param) {
    return {EnumText(kind), PictureOf(kind), std::make_shared<CellData>(BoardText::Cell(kind, state, param)),
            kind,           state,           param};
}
