/*
 * Builds a board from a level's data, draws it without any play, and turns touches into changes of
 * that data. `EditorPlayfieldView::Init` must come first: it builds the sections, draws their
 * chips and adds the touch controller. A touch then goes from the pointer's place to a cell, along
 * the way from the previous cell, and into `ApplyCellData` with the selected brush. `Painted`
 * carries the result to `LevelEditor`, which shares the same level data.
 */
#include "devtools/editor/EditorPlayfieldView.h"

#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "devtools/editor/EditorCellView.h"
#include "engine/core/Log.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Pointer.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/chips/machines/ChipCashboxView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/show/SectionFloor.h"

#include <cmath>

COMPONENT_FIELDS(EditorPlayfieldView);
COMPONENT_FIELDS(EditorGridView);
COMPONENT_FIELDS(EditorChipsContainerView);
COMPONENT_FIELDS(EditorTouchController);

namespace {
/// The board's scale and upward shift compared with play, to make room for the editor's panels.
constexpr float BoardSize = 0.8f, BoardLift = 1.3f;
} // namespace

void EditorPlayfieldView::Init(Keep<LevelData> level, int fromSection) {
    Build(Make<GameStats>(std::move(level), LevelStart{.isTest = true}), Make<EditorCombinationFinder>(this));
    const auto& sections = SectionsContainer()->Grids();
    // A number beyond the last section is lowered to it: with 3 sections, 7 becomes 2.
    if (fromSection >= 0)
        SectionsContainer()->GridIndex = std::min(fromSection, static_cast<int>(sections.size()) - 1);
    for (const Ref<GridView>& section : sections) {
        static_cast<EditorGridView&>(*section).RedrawSection();
        // Hidden sections were redrawn as well, so their chips match the data, too.
        section->Owner()->SetActive(fromSection < 0 || section == Grid());
    }
    Owner()->Add<EditorTouchController>()->Init(this);
    ShowFade();
    Game::OnScreenResize.Add(this, &EditorPlayfieldView::OnScreenResize);
    // The event reports later changes of the screen, so the first layout is done by hand.
    OnScreenResize();
}

GridView* EditorPlayfieldView::AddSection(Object* object) const {
    return object->Add<EditorGridView>();
}

void EditorPlayfieldView::SetScroll(float value) {
    _scroll = value;
    OnScreenResize();
}

void EditorPlayfieldView::OnScreenResize() {
    if (GamePlayConst::IsHeadless()) return;
    // The lines below multiply the present position and scale, so they count on this call to set
    // both afresh. Otherwise each call would shrink the board by another 0.8.
    PlayfieldView::OnScreenResize();
    const float scale = Owner()->Scale().x * BoardSize;
    // With a height of 10 and a scale of 0.8, the lift is 1.3 + 4 = 5.3 at scroll 0, 1.3 at 0.5,
    // and 1.3 - 4 = -2.7 at 1.
    const float lift = BoardLift - (_scroll - 0.5f) * static_cast<float>(Grid()->Height()) * scale;
    Owner()->SetLocalPosition(Vector2(Owner()->LocalPosition()) * BoardSize + Vector2(0, lift));
    Owner()->SetScale(scale);
}

// --- A section ---

int EditorGridView::RowsShown() const {
    return GridData().HeightWithPredefined;
}

CellView* EditorGridView::AddCell(Object* object) const {
    return object->Add<EditorCellView>();
}

ChipsContainerView* EditorGridView::AddChipsContainer(Object* object) const {
    return object->Add<EditorChipsContainerView>();
}

// All four layers are emptied before new chips are created, so no old chip is left in a cell that
// gets a new one. The floor and the cells are drawn last, when the chips are in place.
void EditorGridView::RedrawSection() {
    for (const auto& cell : Cells())
        for (const ChipLayer layer :
             {ChipLayer::COMMON, ChipLayer::BOTTOM, ChipLayer::TOP, ChipLayer::HIDDEN_BOTTOM})
            if (ChipBaseView* chip = cell->GetChip(layer)) {
                // The cell lets go of the chip first, so it doesn't hold a destroyed one.
                cell->SetChipWithoutRefill(nullptr, layer);
                chip->SetDestroyed();
            }
    static_cast<EditorChipsContainerView&>(*ChipsContainer()).CreateDefinedChips();
    for (const auto& cell : Cells())
        if (auto* cashbox = dynamic_cast<ChipCashboxView*>(cell->GetChip(ChipLayer::COMMON)))
            cashbox->ForgetPayments();
    // The floor is made once and then set up again at each redraw.
    if (!_floor) _floor = Object::New("Floor", Owner())->Add<SectionFloor>();
    _floor->Init(*this);
    for (const auto& cell : Cells()) static_cast<EditorCellView&>(*cell).Redraw();
}

bool EditorCombinationFinder::CheckSomeCombination(const CellView* targetCell) {
    if (!targetCell) return false;
    const GridView& section = *targetCell->Grid();
    const auto colorAt = [&](Vector2Int step) {
        const Vector2Int place = targetCell->Position() + step;
        // Rows from `Height` upwards are waiting above the board. They count as having no colour,
        // just like a place without a chip.
        const ChipBaseView* chip = place.y < section.GridData().Height ? section.GetChip(place) : nullptr;
        return chip ? chip->MatchColor() : ChipColor::UNDEFINED;
    };
    const ChipColor color = colorAt({0, 0});
    const auto same = [&](int x, int y) { return colorAt({x, y}) == color; };
    // For the step (1, 0) this tries the cell as the left end (1 and 2), the middle (1 and -1) and
    // the right end (-1 and -2) of a line.
    const auto isInLine = [&](int x, int y) {
        return (same(x, y) && (same(2 * x, 2 * y) || same(-x, -y))) || (same(-x, -y) && same(-2 * x, -2 * y));
    };
    // Without the first test, an empty cell beside two other empty ones would count as a match.
    return color != ChipColor::UNDEFINED &&
           (isInLine(1, 0) || isInLine(0, 1) || (same(1, 0) && same(0, 1) && same(1, 1)));
}

// --- Touches ---

void EditorTouchController::Init(EditorPlayfieldView* playfieldView) {
    _playfieldView = playfieldView;
    const LevelData& level = *playfieldView->Level();
    auto* collider = Owner()->Add<BoxCollider2D>();
    collider->size = Vector2(Vector2Int{level.Width, level.HeightWithPredefined});
    // Cells have their centres at whole coordinates. A width of 9 gives the offset 4, so the
    // collider reaches from -0.5 to 8.5 and covers the outer cells fully.
    collider->offset = (collider->size - Vector2(1, 1)) / 2;
}

EditorCellView* EditorTouchController::GetTouchedCell() const {
    if (Pointer::OverInterface()) return nullptr;
    const GridView& section = *_playfieldView->Grid();
    const Vector2 place = section.Owner()->ToLocal(Camera::Main().ScreenToWorld(Pointer::Position()));
    return static_cast<EditorCellView*>(section.GetCell(
        {static_cast<int>(std::nearbyint(place.x)), static_cast<int>(std::nearbyint(place.y))}));
}

void EditorTouchController::OnColliderHold() {
    LastCell = GetTouchedCell();
    // A pointer that rests on a cell paints it once, not in every frame.
    if (LastCell == _lastCell) return;
    // If the pointer leaves the board, null is remembered here, so a return elsewhere starts a new
    // stroke instead of a line across the board.
    const Ref<EditorCellView> before = std::exchange(_lastCell, LastCell);
    if (!LastCell) return;
    // A quick pointer skips cells, so all cells on the way from the last one are painted.
    const Vector2 to = LastCell->Position(), way = before ? to - Vector2(before->Position()) : Vector2();
    // From (2, 3) to (5, 4) there are 3 steps, which paint (3, 3), (4, 4) and (5, 4); the start
    // was painted before. The minimum of 1 lets the first touch, which has no way behind it, paint
    // its own cell.
    const int steps = static_cast<int>(std::max({std::abs(way.x), std::abs(way.y), 1.0f}));
    for (int left = steps - 1; left >= 0; --left) {
        const Vector2 place = to - way * (static_cast<float>(left) / static_cast<float>(steps));
        Paint({static_cast<int>(std::lround(place.x)), static_cast<int>(std::lround(place.y))});
    }
}

void EditorTouchController::Paint(Vector2Int place) const {
    auto* cell = static_cast<EditorCellView*>(_playfieldView->Grid()->GetCell(place));
    // A line may cross places without a cell. They are passed over and raise no event.
    if (!cell) return;
    LogMessage("OnClick: " + cell->ToString());
    const CellDataPtr& brush = _playfieldView->SelectedCellData;
    _playfieldView->Painted.Raise(brush && cell->ApplyCellData(brush));
}
