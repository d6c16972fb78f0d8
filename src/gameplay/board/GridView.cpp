/*
 * Builds a section from its level data, answers questions about its cells and chips, and follows
 * the player's moves. `Init` creates the cells, then the lists of special cells, then the chips. A
 * move passes through the start event, `OnPlayerActionBeforeCollect` if it succeeds, and the end
 * event; these share a counter and a lock that decide which hits `OnCellCollect` records. On a
 * change of section, the sorted lists say which chips leave and where they can land.
 */
#include "gameplay/board/GridView.h"

#include "config/levels/LevelGridSmart.h"
#include "core/Utils.h"
#include "gameplay/board/BoardLook.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelFault.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(GridView);

GridView::GridView()
    : _efficiencyHelper(std::make_unique<CellsEfficiencyHelper>(*this)) {}
GridView::~GridView() = default;

void GridView::Init(SectionsContainerView* container, LevelGridSmart* gridData, int gridIndex) {
    // Must come first, because `Playfield` reads it, and the fault message and the cells need
    // `Playfield`.
    _sectionsContainer = container;
    _gridData = gridData;
    _gridIndex = gridIndex;
    const int columns = static_cast<int>(gridData->Grid.size());
    // The data may hold fewer columns than its `Width` says: 9 with only 7 columns gives at most
    // 7.
    _width = std::clamp(gridData->Width, 0, std::min(columns, GamePlayConst::MAX_WIDTH));
    _height = RowsShown();
    // More rows than the data asks for are no fault, because an override of `RowsShown` may add
    // some.
    if (_width != gridData->Width || _height < gridData->Height)
        LogLevelFault(Playfield()->Place() + ", section " + std::to_string(gridIndex) + ": a section of " +
                      std::to_string(gridData->Width) + " x " + std::to_string(gridData->Height) +
                      " cells was cut to " + std::to_string(_width) + " x " + std::to_string(_height));
    // The lists read the cells through `GetCell`, so the cells must exist by then.
    DrawSection();
    ListSpecialCells();

    _chipsContainer = AddChipsContainer(Object::New("Chips", Owner()));
    _chipsContainer->Init(this, Playfield());
}

int GridView::RowsShown() const {
    return std::clamp(_gridData->Height, 0, GamePlayConst::MAX_HEIGHT);
}

CellView* GridView::AddCell(Object* object) const {
    return object->Add<CellView>();
}

ChipsContainerView* GridView::AddChipsContainer(Object* object) const {
    return object->Add<ChipsContainerView>();
}

const Ref<PlayfieldView>& GridView::Playfield() const {
    return _sectionsContainer->Playfield();
}

void GridView::DrawSection() {
    _cells.reserve(static_cast<std::size_t>(_width * _height));
    // The order of these loops must match `IndexOf`: with 9 rows, cell (2, 3) is number 2 * 9 + 3
    // = 21.
    for (int x = 0; x < _width; ++x)
        for (int y = 0; y < _height; ++y) {
            CellDataPtr data = _gridData->GetCell(x, y);
            // A hidden cell loses its data but still gets a CellView, because a gap in `_cells`
            // would shift the index of each later cell.
            if (data && data->IsHide()) data = nullptr;
            CellView* cell = AddCell(Object::New("Cell", Owner()));
            cell->Init(Playfield(), this, {x, y}, std::move(data));
            _cells.emplace_back(cell);
        }
}

void GridView::ListSpecialCells() {
    for (int x = 0; x < _width; ++x) {
        CellView* top = nullptr;
        CellView* bottom = nullptr;
        for (int y = 0; y < _height; ++y) {
            CellView* cell = GetCell({x, y});
            // Comes before the check for empty cells, so an empty cell that is a source of chips
            // is listed too.
            if (cell->IsFill()) _allGenerating.push_back(cell);
            if (cell->IsEmpty()) continue;
            if (!bottom) bottom = cell;
            top = cell;
        }
        // A column of nothing but empty cells adds no entry, so an index in the top and bottom
        // lists isn't a column number.
        if (!top) continue;
        top->MarkTop();
        bottom->MarkBottom();
        _allTopCells.push_back(top);
        _allBottomCells.push_back(bottom);
    }
}

ChipBaseView* GridView::GetChip(Vector2Int position) const {
    const CellView* cell = GetCell(position);
    return cell ? cell->Chip() : nullptr;
}

void GridView::CheckAllEmpty() {
    for (const auto& cell : _cells) cell->CheckEmpty();
}

bool GridView::WakeBears() {
    const auto& all = Playfield()->Factory()->GetAllChipsByType(_gridIndex, ChipType::CHOCOLATE_BEAR);
    // A copy, because the factory changes its own list whenever a bear is destroyed.
    const std::vector<Ref<ChipBaseView>> bears(all.begin(), all.end());
    // Without `force`, a bear that can't fall would start a search for matches. After the search, this
    // function could be called again, and so on without end.
    for (const auto& bear : bears)
        if (bear && bear->MoveController()) bear->MoveController()->CheckMove(true);
    // Tells whether there were bears, not whether one of them moved.
    return !bears.empty();
}

bool GridView::WakeStuckChips() {
    const auto hasRoom = [](const Keep<CellView>& cell) { return !cell->Chip() && !cell->IsEmpty(); };
    // Without a free cell there is nowhere to fall, so the chips aren't asked.
    if (GamePlayConst::IsHeadless() || std::ranges::none_of(_cells, hasRoom)) return false;
    bool hasWoken = false;
    // `|=` doesn't stop at the first success, so each movable chip is checked. In a column, the
    // lower chips come first.
    for (const auto& cell : _cells)
        if (const ChipBaseView* chip = cell->Chip(); chip && chip->Movable())
            hasWoken |= chip->MoveController()->CheckMove(true);
    return hasWoken;
}

// --- The change to the next section ---

std::vector<std::vector<CellView*>> GridView::GetTopEmptyCellsSorted() const {
    std::vector<std::vector<CellView*>> columns(static_cast<std::size_t>(_width));
    // Goes down from the top until something blocks the way. In a column of 5 rows with a chip in
    // row 2, the result is rows 4 and 3, and free cells below the chip are left out. Empty cells
    // are passed over without ending the search.
    for (int x = 0; x < _width; ++x)
        for (int y = _height - 1; y >= 0; --y) {
            CellView* cell = GetCell({x, y});
            if (cell->IsEmpty()) continue;
            if (cell->ChipTop() || cell->Chip()) break;
            columns[static_cast<std::size_t>(x)].push_back(cell);
        }
    return columns;
}

std::vector<std::vector<ChipBaseView*>> GridView::GetRegularChipsSorted() const {
    std::vector<std::vector<ChipBaseView*>> columns(static_cast<std::size_t>(_width));
    // `_cells` runs from the bottom up in each column, so the chips are already in order.
    for (const auto& cell : _cells)
        if (ChipBaseView* chip = cell->Chip())
            if (ChipTypeUtils::IsColor(chip->Type()) || ChipTypeUtils::IsBomb(chip->Type()))
                columns[static_cast<std::size_t>(cell->X())].push_back(chip);
    return columns;
}

void GridView::AddToPredifinedCell(int x, CellDataPtr cellData) {
    if (x < 0 || x >= static_cast<int>(_gridData->Grid.size())) return;
    auto& column = _gridData->Grid[static_cast<std::size_t>(x)];
    // Rows from `_height` on are above the board. A row is free if it has no data or an item ID of
    // 0. With 9 rows on the board and rows 9 and 10 taken, the chip goes to row 11, and
    // `HeightWithPredefined` becomes at least 12.
    std::size_t row = static_cast<std::size_t>(_height);
    while (row < column.size() && column[row] && column[row]->ItemId()) ++row;
    if (row >= column.size()) column.resize(row + 1);
    column[row] = std::move(cellData);
    _gridData->HeightWithPredefined = std::max(_gridData->HeightWithPredefined, static_cast<int>(row) + 1);
}

Promise<> GridView::BeforeGridChange() {
    BoardLook* look = Playfield()->Look();
    // Without a look there is nothing to show, so the next section can come at once.
    return look ? look->LeaveSection(*this) : Promise<>::Resolved();
}

// --- A headless board ---

Promise<> GridView::AfterFall() {
    // `_afterFall` stays set after the first call, so the listener is added once. Callers that
    // wait at the same time share one promise.
    if (!_afterFall) OnMoveEvent.Add(this, [this] { EndFall(); });
    if (!_afterFall.IsPending()) _afterFall = Promise<>::Pending();
    return _afterFall;
}

bool GridView::EndFall() {
    // A copy, so that a waiter who calls `AfterFall` again while this one is being resolved can
    // replace the member.
    const Promise<> ended = _afterFall;
    if (!ended.IsPending()) return false;
    ended.Resolve();
    return true;
}

// --- Moves of the player ---

void GridView::InvokeOnPlayerActionStartEvent(CellView* cell1, CellView* cell2) {
    // Opens the list before it is known whether the move succeeds. A failed move closes it again
    // in `InvokeOnPlayerActionEndEvent`, unless an earlier move is still collecting.
    _lockCellCollected = false;
    OnPlayerActionStartEvent.Raise(cell1, cell2);
}

void GridView::OnPlayerActionBeforeCollect(bool isSuccess) {
    if (!isSuccess) return;
    ++_actionsCollecting;
    OnPlayerActionBeforeCollectEvent.Raise();
}

void GridView::InvokeOnPlayerActionEndEvent(bool isSuccess) {
    if (isSuccess) {
        // Moves can overlap. If two are collecting, the end of the first lowers the count to 1 and
        // empties the list, but hits are still recorded; the end of the second locks it. The count
        // never falls below 0, even if an end comes without a beginning.
        _actionsCollecting = std::max(_actionsCollecting - 1, 0);
        OnPlayerActionEndEvent.Raise();
    } else if (_actionsCollecting > 0) {
        return; // the hit cells belong to an earlier move that isn't over
    }
    _cellsCollected.clear();
    _lockCellCollected = _actionsCollecting == 0;
}

void GridView::OnCellCollect(Vector2Int position) {
    if (!_lockCellCollected) Utils::AddOnce(_cellsCollected, position);
}

// --- Numbers of moves ---

int GridView::GetIndexFromCellsNew(Vector2Int from, Vector2Int to) {
    // Each possible move has a number. First come the swaps to the right, then the swaps up, the taps on
    // single cells, the swaps to the left, and the swaps down.
    constexpr int width = GamePlayConst::MAX_WIDTH, height = GamePlayConst::MAX_HEIGHT;
    // The ranges use the largest board, so a move keeps its number in a smaller section. If the
    // largest board were 3 x 3, the swaps to the right would be 0 to 5, up 6 to 11, the taps 12 to
    // 20, left 21 to 26, and down 27 to 32.
    constexpr int firstUp = (width - 1) * height;
    constexpr int firstCell = firstUp + width * (height - 1);
    constexpr int firstLeft = firstCell + width * height;
    constexpr int firstDown = firstLeft + firstUp;

    if (from == to) return firstCell + from.x + width * from.y;
    // A swap to the left or down is counted from its left or lower cell, so both directions of a
    // pair have the same place in their ranges. The distance isn't checked: the numbers are
    // distinct only for neighbours.
    if (from.y == to.y)
        return from.x < to.x ? from.x + (width - 1) * from.y : firstLeft + to.x + (width - 1) * from.y;
    return from.y < to.y ? firstUp + from.x + width * from.y : firstDown + from.x + width * to.y;
}

GridView::MoveDecipherCellsData GridView::DecipherMove(int index) const {
    // Finds the move by numbering the taps and swaps of this section until one fits. A tap has no
    // second cell. A number that fits none, such as that of a cell outside a smaller section,
    // gives two nulls.
    for (const auto& cell : _cells) {
        if (GetIndexFromCellsNew(cell->Position(), cell->Position()) == index) return {cell, nullptr};
        for (const Vector2Int step : CellView::NEAR_CELLS)
            if (CellView* other = GetCell(cell->Position() + step))
                if (GetIndexFromCellsNew(cell->Position(), other->Position()) == index) return {cell, other};
    }
    return {};
}
