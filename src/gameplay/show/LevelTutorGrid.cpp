/*
 * Dims a section's cells except those a lesson highlights, and outlines the highlighted ones
 * through HintFrame. Create sorts the cells and starts the fade, Draw multiplies the shade by
 * _strength, and Leave fades it out again.
 */
#include "gameplay/show/LevelTutorGrid.h"

#include "core/Util.h"
#include "engine/draw/DrawList.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/GridView.h"

COMPONENT_FIELDS(LevelTutorGrid);

namespace {
constexpr int GridOrder = 8; ///< above the lesson's shade, but below the chips that the lesson highlights
constexpr Color Dim{0.17f, 0.1f, 0.07f, 0.5f};
constexpr float ComeSeconds = 0.35f, GoSeconds = 0.15f; ///< the default fade times of the lesson's shade
} // namespace

LevelTutorGrid* LevelTutorGrid::Create(const GridView& section, std::vector<Vector2Int> cells) {
    auto* grid = Object::New("Lesson", section.Owner())->Add<LevelTutorGrid>();
    // Empty cells are left out too, so the shade follows the shape of the section. The loop needs
    // the cells before they are moved into Show.
    for (const auto& cell : section.Cells())
        if (!cell->IsEmpty() && !Util::Has(cells, cell->Position()))
            grid->_dimmed.push_back(cell->Position());
    grid->Show(std::move(cells), "white");
    MemberTween(grid, &LevelTutorGrid::_strength, 1, ComeSeconds);
    grid->layer = SortingLayer::Foreground;
    grid->order = GridOrder;
    return grid;
}

void LevelTutorGrid::Leave() {
    MemberTween(this, &LevelTutorGrid::_strength, 0, GoSeconds);
    // The delay matches the fade, so the object lasts until the shade is gone.
    Owner()->Destroy(GoSeconds);
}

void LevelTutorGrid::Draw(DrawList& list) {
    static const Picture white = Picture::Load("ui/white");
    const Brush brush = material.ToBrush({Dim.r, Dim.g, Dim.b, Dim.a * _strength});
    for (const Vector2Int cell : _dimmed) {
        // Cells are centred on whole numbers: cell (2, 3) spans 1.5 to 2.5 across.
        const Vector2 middle(cell);
        list.Draw(white, {middle.x - 0.5f, middle.y - 0.5f, 1, 1}, brush);
    }
    // Drawn last, so that the outline lies over the dimmed neighbours it overlaps.
    HintFrame::Draw(list);
}
