/*
 * Holds the chips of one board cell by layer, and supplies the cell again when its main chip
 * leaves. Placement runs through PutChip, which writes a chip into all the cells that it covers
 * and then, if asked, calls CheckEmpty on cells left without one. CheckEmpty creates a chip in a
 * fill cell or wakes a chip above, whose move controller decides about the fall. New chips and
 * hits both pass the playfield's Chains, whose limits stop a refill that would set off matches
 * without end.
 */
#include "gameplay/board/CellView.h"

#include "engine/time/DelayedCall.h"
#include "foundation/VectorUtils.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelFault.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(CellView);

namespace {
/// Seconds for which other chips wait before they fall into a free cell below a chocolate bear, so that the
/// bear can fall first.
constexpr float BearLeadSeconds = 0.2f;

bool IsSingle(const ChipBaseView* chip) {
    return !chip || chip->IsSingle();
}
} // namespace

void CellView::Init(PlayfieldView* playfieldView, GridView* gridView, Vector2Int position, CellDataPtr data) {
    GridElementBaseView::Init(playfieldView, gridView);
    SetPosition(position);
    SetData(std::move(data));
}

void CellView::SetData(CellDataPtr data) {
    _data = std::move(data);
    _isFill = _data && _data->FillType() > 0;
}

ChipBaseView* CellView::GetChipOfType(ChipType type) const {
    for (const auto& chip : _chips)
        if (chip && chip->Type() == type) return chip;
    return nullptr;
}

bool CellView::IsOpenForMatch() const {
    const ChipBaseView* top = ChipTop();
    return !top || top->IsHoneyTop();
}

bool CellView::IsAwaited() const {
    // The loop has no limit of its own: it ends at the first cell that isn't a hole, or where
    // GetCell gives null. With holes in rows 5 and 6 above a cell in row 4, a chip in row 6 gives
    // true, but one in a normal cell in row 7 doesn't.
    for (Vector2Int place = VectorUtils::GetUp(Position());; place = VectorUtils::GetUp(place)) {
        const CellView* above = Grid()->GetCell(place);
        if (!above || !above->IsEmpty()) return false;
        if (above->Chip()) return true;
    }
}

bool CellView::IsHeldByHoney() const {
    const ChipBaseView* top = ChipTop();
    return top && top->IsHoneyTop() && !top->IsDestroyed();
}

// --- Chips in the cell ---

void CellView::SetChip(ChipBaseView* chip, ChipLayer layer) {
    PutChip(chip, layer, true);
    // The chip from which a cover was removed may now complete a match.
    if (layer == ChipLayer::TOP && !chip) Playfield()->CombinationFinder()->CheckForCollectDelayed();
}

void CellView::PutChip(ChipBaseView* chip, ChipLayer layer, bool needCheckEmpty) {
    ChipBaseView* const existing = GetChip(layer);
    // A chip already stored here is still placed anew if its own position is another cell, as when
    // a wide chip shifts and this cell stays covered. Null over null ends here too, so clearing an
    // empty layer starts no refill.
    if (existing == chip && (!chip || chip->Position() == Position())) return;
    if (IsSingle(existing) && IsSingle(chip)) {
        SetChipOnSingleCell(chip, layer);
        if (chip) chip->OnPlaced();
        if (needCheckEmpty && existing && !chip) CheckEmpty();
        return;
    }
    // The old chip leaves all its cells before the new one is written. In the reverse order, cells
    // that both chips cover would end up null.
    if (existing)
        existing->ForAllCellsInside([=](CellView& cell) { cell.SetChipOnSingleCell(nullptr, layer); });
    if (chip)
        chip->ForAllCellsInside(Position(), [=](CellView& cell) { cell.SetChipOnSingleCell(chip, layer); });
    if (chip) chip->OnPlaced();
    // Refill waits until the new chip is in place. If a chip over columns 3 and 4 gives way to a
    // single chip in column 3, only the cell in column 4 is checked.
    if (existing && needCheckEmpty)
        existing->ForAllCellsInside([=](CellView& cell) {
            if (!cell.GetChip(layer)) cell.CheckEmpty();
        });
}

void CellView::SetChipOnSingleCell(ChipBaseView* chip, ChipLayer layer) {
    if (layer != ChipLayer::UNKNOWN) _chips[static_cast<std::size_t>(layer)] = chip;
}

// --- Refill ---

void CellView::CheckEmpty() {
    if (Chip()) return;
    // Creation comes before the headless test, so fill cells get new chips on a headless board
    // too. The lock keeps a second chip from being created while one is on its way; a locked fill
    // cell goes on to the steps below.
    if (IsFill() && !LockedForMovingTo) return GenerateChip();
    if (GamePlayConst::IsHeadless()) return; // on a headless board, the bot lets the chips fall
    if (Grid()->WakeBears() && IsBearAbove())
        DelayedCall::Tied(Grid(), BearLeadSeconds, [cell = Ref<CellView>(this)] {
            cell->WakeChipsAbove();
        }).Unscaled();
    else
        WakeChipsAbove();
}

void CellView::GenerateChip() {
    // This counts the attempt even if the factory then has no chip to give.
    if (!Playfield()->Chains.AllowsNewChip()) return;
    ChipBaseView* chip = Playfield()->Factory()->GenerateNewChip(this, true);
    if (!chip) {
        if (!std::exchange(_saidEmpty, true))
            LogLevelFault("Nothing can come into the cell at " + ToString() +
                          ": the level names no chips for it");
        return;
    }
    chip->SetPosition(VectorUtils::GetUp(Position()));
    ChipMoveControllerAbstract* controller = chip->MoveController();
    if (!controller) {
        chip->SetPosition(Position());
        return SetChip(chip);
    }
    chip->Look().ComeIn(true);
    controller->MoveTo(Position()).Then(chip, [chip] {
        if (chip->Exists()) chip->Look().ComeIn(false);
    });
}

bool CellView::IsBearAbove() const {
    for (int y = Y() + 1; y < Grid()->Height(); ++y)
        if (const ChipBaseView* chip = Grid()->GetChip({X(), y}))
            if (chip->Type() == ChipType::CHOCOLATE_BEAR && !chip->IsDestroyed()) return true;
    return false;
}

void CellView::WakeChipsAbove() {
    for (const Vector2Int direction : {Vector2Int{0, 1}, Vector2Int{-1, 1}, Vector2Int{1, 1}})
        if (WakeFirstChip(direction)) return;
}

/// Lets the nearest chip in this direction fall, if it can. False if the caller should try the next
/// direction.
bool CellView::WakeFirstChip(Vector2Int direction) {
    // From cell 4:2 the straight search visits 4:3, 4:4 and so on, and passes holes. The search to
    // the left visits 3:3, then 2:4, and gives up at a hole. A chip that can't move ends the
    // search in its direction.
    for (Vector2Int place = Position() + direction;; place += direction) {
        const CellView* cell = Grid()->GetCell(place);
        if (!cell || (direction.x != 0 && cell->IsEmpty())) return false;
        ChipBaseView* chip = cell->Chip();
        if (!chip) continue;
        if (!chip->Movable()) return false;
        chip->MoveController()->CheckMove(false);
        // True doesn't prove that the chip fell. If CheckMove has led to its removal, or the user
        // couldn't move it, WakeChipsAbove tries the next direction as well.
        return chip->Exists() && chip->MovableByUser();
    }
}

// --- Hits ---

void CellView::Collect(const CombinationPtr& combination, float timeToFreeCell) {
    for (const ChipLayer layer : {ChipLayer::TOP, ChipLayer::COMMON, ChipLayer::BOTTOM}) {
        ChipBaseView* chip = GetChip(layer);
        // A chip already being destroyed is passed over, so a second hit in the meantime reaches
        // the layer beneath. The hidden layer isn't in the list.
        if (!chip || chip->LockedForDestroying) continue;
        if (layer == ChipLayer::COMMON) chip->KeepCellFor(timeToFreeCell * GamePlayConst::TIME_SCALE());
        return Playfield()->Chains.Hit([&] { chip->Collect(combination); });
    }
}

void CellView::CollectAfter(float delay, const CombinationPtr& combination, float timeToFreeCell) {
    if (GamePlayConst::IsHeadless()) return Collect(combination, timeToFreeCell);
    const auto action = std::make_shared<RunningAction>(Playfield(), "CellView.CollectAfter");
    DelayedCall::Tied(this, delay, [this, combination, timeToFreeCell, action] {
        Collect(combination, timeToFreeCell);
        action->Release();
    });
}

// --- Neighbours ---

CellView* CellView::GetFirstUpWithChip() const {
    for (int y = Y() + 1; y < Grid()->Height(); ++y)
        if (CellView* cell = Grid()->GetCell({X(), y}); cell && cell->Chip()) return cell;
    return nullptr;
}

const std::vector<CellView*>& CellView::GetAllNearCashed() {
    // The list is filled on the first call and kept, so the neighbours must exist by then: one
    // created later would stay out of it.
    if (_allNearCells.empty())
        for (const Vector2Int step : NEAR_CELLS)
            if (CellView* cell = Grid()->GetCell(Position() + step)) _allNearCells.push_back(cell);
    return _allNearCells;
}

/// True if `CreateData` writes the chip into this cell's data. A chip that covers several cells is written
/// only once.
bool CellView::IsWrittenHere(const ChipBaseView* chip) const {
    return chip && (chip->IsSingle() || chip->Position() == Position());
}

CellDataPtr CellView::CreateData() const {
    if (IsEmpty()) return nullptr;
    auto data = std::make_shared<CellData>();
    const auto write = [&](const ChipBaseView* chip, std::size_t type, std::size_t state) {
        // For a chip at 3:4 that also covers 4:4, the cell 4:4 leaves these parameters unset.
        if (!IsWrittenHere(chip)) return;
        data->SetParam(type, chip->SavedType());
        data->SetParam(state, chip->SavedState());
    };
    write(Chip(), CellData::CHIP_ID, CellData::CHIP_STATE);
    write(ChipBottom(), CellData::BOTTOM_CHIP_ID, CellData::BOTTOM_CHIP_STATE);
    write(ChipTop(), CellData::TOP_CHIP_ID, CellData::TOP_CHIP_STATE);
    write(ChipBottomHidden(), CellData::HIDDEN_CHIP_ID, CellData::HIDDEN_CHIP_STATE);
    if (IsWrittenHere(Chip())) data->SetParam(CellData::PARAM, Chip()->SavedParam());
    data->SetParam(CellData::FILL, _data->FillType());
    data->SetParam(CellData::CELL_TYPE, _data->CellType());
    return data;
}

std::string CellView::ToString() const {
    const auto name = [](const ChipBaseView* chip) { return chip ? chip->ToString() : std::string(); };
    return "Cell.Position = " + std::to_string(X()) + ":" + std::to_string(Y()) +
           "; IsFill = " + (IsFill() ? "True" : "False") +
           "; LockedForMovingTo = " + (LockedForMovingTo ? "True" : "False") + "; Chip = " + name(Chip()) +
           "; BottomChip = " + name(ChipBottom()) + "; ChipTop = " + name(ChipTop());
}
