/*
 * Stacks the sections of a level, keeps the number of the current one, and carries chips from one
 * section to another. `TransferChips` pairs the chips of each shared column with free cells in the
 * new section. `TransferColumn` sends as many as fit through `Fly`, and stores the rest as data
 * above the board. The returned promise joins the flights.
 */
#include "gameplay/board/SectionsContainerView.h"

#include "config/levels/LevelData.h"
#include "config/levels/LevelGridSmart.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <cstdlib>

COMPONENT_FIELDS(SectionsContainerView);

void SectionsContainerView::Init(PlayfieldView* playfieldView) {
    _playfieldView = playfieldView;
    // Play begins with the highest section and goes down to 0.
    GridIndex = static_cast<int>(playfieldView->Level()->Grid.size()) - 1;
    Draw();
}

void SectionsContainerView::Draw() {
    for (LevelGridSmart& section : _playfieldView->Level()->Grid) {
        auto* grid = _playfieldView->AddSection(Object::New("Section", Owner()));
        const int index = static_cast<int>(_grids.size());
        // `RiseOf` adds up the heights of the sections below, which are known only after their
        // `Init`. The sections must therefore be drawn from 0 upwards.
        grid->Owner()->SetLocalPosition({0, RiseOf(index)});
        _grids.emplace_back(grid);
        // The grid keeps this address, so the level's sections must stay where they are in memory.
        grid->Init(this, &section, index);
    }
}

float SectionsContainerView::RiseOf(int gridIndex) const {
    int rise = 0;
    for (int i = 0; i < gridIndex; ++i)
        rise += _grids[static_cast<std::size_t>(i)]->Height() + GamePlayConst::GRID_SPACE_HEIGHT + 2;
    return static_cast<float>(rise);
}

GridView* SectionsContainerView::CurrentGrid() const {
    // A negative number becomes a huge one here, so the single comparison below also gives null
    // for -1, the value for a level without sections.
    const auto index = static_cast<std::size_t>(GridIndex.Get());
    return index < _grids.size() ? _grids[index].Get() : nullptr;
}

void SectionsContainerView::ToNextSection() {
    if (GridIndex > 0) GridIndex = GridIndex - 1;
}

Promise<> SectionsContainerView::TransferChips(int gridFromIndex, int gridToIndex) {
    const int count = static_cast<int>(_grids.size());
    if (gridFromIndex < 0 || gridToIndex < 0 || gridFromIndex >= count || gridToIndex >= count)
        return Promise<>::Resolved();
    GridView& from = *_grids[static_cast<std::size_t>(gridFromIndex)];
    GridView& to = *_grids[static_cast<std::size_t>(gridToIndex)];
    // Both lists are made before the first flight, because `Fly` changes the cells they are read
    // from.
    const auto chips = from.GetRegularChipsSorted();
    const auto freeCells = to.GetTopEmptyCellsSorted();
    const int width = std::min(from.Width(), to.Width());
    std::vector<Promise<>> flights;
    for (int x = 0; x < width; ++x) {
        const auto column = static_cast<std::size_t>(x);
        TransferColumn(x, width, from, to, chips[column], freeCells[column], flights);
    }
    return All(flights);
}

void SectionsContainerView::TransferColumn(int x, int width, GridView& from, GridView& to,
                                           std::vector<ChipBaseView*> chips, std::vector<CellView*> freeCells,
                                           std::vector<Promise<>>& flights) {
    // The delay is shortest in the middle columns, and in each column for the lowest chip.
    const int steps = width % 2 ? std::abs((width - 1) / 2 - x)
                                : std::min(std::abs(width / 2 - x), std::abs(width / 2 - x - 1));
    // With 9 columns, `steps` is 0 in column 4 and 4 in column 0. With 8 columns, it is 0 in
    // columns 3 and 4, and 3 in columns 0 and 7.
    float delay = CHIP_MOVE_DELAY_DISPERSION_TIME * static_cast<float>(steps);
    auto chip = chips.begin();
    for (; chip != chips.end() && !freeCells.empty(); ++chip, delay += CHIP_MOVE_DELAY_TIME) {
        // The free cells are listed from the top, so the last is the lowest. It goes to the lowest
        // chip left, which keeps the chips in order.
        const Vector2Int target = freeCells.back()->Position();
        freeCells.pop_back();
        flights.push_back(Fly(*chip, &to, target, delay));
    }
    // With 5 chips and 3 free cells, the upper 2 end up here. They are stored before the chips
    // that waited above the old section, so they also come before them in the new column.
    for (; chip != chips.end(); ++chip)
        to.AddToPredifinedCell(
            x, std::make_shared<CellData>(
                   CellData{(*chip)->SavedType(), (*chip)->SavedState(), 0, 0, 0, (*chip)->SavedParam()}));
    const LevelGridSmart& waiting = from.GridData();
    for (int y = from.Height(); y < waiting.HeightWithPredefined; ++y)
        if (CellDataPtr cell = waiting.GetCell(x, y)) to.AddToPredifinedCell(x, std::move(cell));
}

// The chip and the grid are passed by value because the coroutine still uses its parameters after
// a wait, when the caller's arguments may be gone.
Promise<> SectionsContainerView::Fly(Ref<ChipBaseView> chip, Ref<GridView> grid, Vector2Int target,
                                     float delay) {
    // The old cell is cleared only if it still holds this chip, so that another chip there isn't
    // lost.
    if (CellView* old = chip->Cell(); old && old->Chip() == chip) {
        if (GamePlayConst::IsHeadless())
            old->SetChip(nullptr);
        else
            old->SetChipWithoutRefill(nullptr);
    }
    chip->ChangeGrid(grid);
    // A headless board has no flight to wait for, so the chip is put into its cell directly.
    if (GamePlayConst::IsHeadless()) {
        chip->SetPosition(target);
        grid->GetCell(target)->SetChip(chip);
        co_return;
    }
    const Vector3 place = chip->Owner()->LocalPosition();
    // The conversion cuts toward zero: a place of 3.7 is stored as column 3.
    chip->SetPositionWithoutChangeTransform({static_cast<int>(place.x), static_cast<int>(place.y)});
    // Draws the chip above the others during its flight; its usual order returns after the
    // landing.
    chip->Look().SetOrder(GamePlayConst::TRANSFER_CHIPS_SORT);
    co_await chip->MoveController()->MoveToByTime(target, CHIP_MOVE_TIME, delay);
    chip->Look().SetOrder(chip->SortDefault());
}
