/*
 * Turns presses, drags and releases into swaps, bomb taps and answers to boosters and lessons. A
 * press goes first to `AnswerPress`, which may use it up, and otherwise to `Check`, which begins
 * to hold the cell. During a drag, `FollowWay` feeds the cells on the pointer's way to `Check`,
 * until another cell is reached and `OnSwap` takes over. The held cell is kept together with the
 * chip it had at the time, and a change of chip ends the gesture. Requests are stored as promises,
 * and a pending one marks a request that is still open.
 */
#include "gameplay/board/TouchController.h"

#include "config/levels/LevelData.h"
#include "core/Util.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Pointer.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/board/SwapController.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(TouchController);

namespace {
/// Finds the points where a straight line on the board crosses the borders between cells. Returns them in
/// order, together with the line's two ends, as shares of the line from 0 to 1.
std::vector<float> Entries(Vector2 from, Vector2 to) {
    std::vector<float> shares{0, 1};
    for (const float Vector2::* axis : {&Vector2::x, &Vector2::y}) {
        const float a = from.*axis, b = to.*axis;
        // Cell middles lie on whole numbers, so borders lie on halves. From 0.2 to 2.1, the first
        // border is 0.5 and the next 1.5, which gives shares of about 0.16 and 0.68. If `a` equals
        // `b`, the loop doesn't run, so there is no division by zero.
        for (float border = std::ceil(std::min(a, b) - 0.5f) + 0.5f; border < std::max(a, b); ++border)
            shares.push_back((border - a) / (b - a));
    }
    std::ranges::sort(shares);
    return shares;
}
} // namespace

void TouchController::Init(PlayfieldView* playfieldView) {
    _playfieldView = playfieldView;
    const LevelData& level = *playfieldView->Level();
    const Vector2 size(static_cast<float>(level.Width), static_cast<float>(level.Height));
    auto* collider = Owner()->GetOrAdd<BoxCollider2D>();
    collider->size = size;
    // The middle of cell (0, 0) is the origin, so the board begins half a cell before it. For a
    // width of 9 it reaches from -0.5 to 8.5, with its centre at 4.5 - 0.5 = 4.
    collider->offset = size / 2 - Vector2(0.5f, 0.5f);
    // If the finger is still down when the next section comes, it lets go of its cell in the old section.
    playfieldView->SectionsContainer()->GridIndex.SubscribeChanges(this, [this](int) { Hold(nullptr); });
}

CellView* TouchController::GetTouchedCell(Vector2 pixel) const {
    if (Pointer::FrontAt(pixel) ||
        BoxCollider2D::At(Camera::Main().ScreenToWorld(pixel)) != Get<BoxCollider2D>())
        return nullptr;
    const Vector2 place = PlaceOnBoard(pixel);
    // Rounding to the nearest whole number finds the cell around the point: 2.4 belongs to column
    // 2, and 2.6 to column 3.
    return _playfieldView->Grid()->GetCell(
        {static_cast<int>(std::lrint(place.x)), static_cast<int>(std::lrint(place.y))});
}

/// The point of the current section at this pixel of the screen, in cells. {0, 0} is the middle of the lower
/// left cell.
Vector2 TouchController::PlaceOnBoard(Vector2 pixel) const {
    const Vector2 place = Owner()->ToLocal(Camera::Main().ScreenToWorld(pixel));
    return place -
           Vector2(0, _playfieldView->SectionsContainer()->RiseOf(_playfieldView->CurrentGridIndex()));
}

// A normal level can be played until its moves run out or its goals are reached. A bonus level
// ignores the goals, but if it has `HasCashBoxOnField` set, at least one cash box must be left.
bool TouchController::CanPlay() const {
    if (!_playfieldView || _playfieldView->IsFinished()) return false;
    const GameStats& stats = *_playfieldView->Stats();
    if (stats.IsMovesOut()) return false;
    if (!stats.IsBonusLevel()) return !stats.AllGoalsCompleted();
    return !stats.HasCashBoxOnField || _playfieldView->Factory()->GetChipsCount(ChipType::CASHBOX) > 0;
}

// --- Gestures ---

void TouchController::OnColliderDown() {
    if (!CanPlay()) return;
    CellView* cell = GetTouchedCell(Pointer::Position());
    LogMessage("OnClick: " + (cell ? cell->ToString() : ""));
    // Boosters and lessons come first. A press that they use up doesn't begin to hold a cell, so
    // no drag or tap can follow from it.
    if (!AnswerPress(cell)) Check(cell, false);
}

void TouchController::OnColliderHold() {
    // The chip can fall or be destroyed under the finger. Without this test, the drag would go on
    // with whatever chip came into the cell.
    if (_cellDown && _cellDown->Chip() != _chipDown) Hold(nullptr);
    if (_cellDown && CanPlay() && Pointer::Position() != Pointer::PositionBefore()) FollowWay();
}

/// Follows the pointer from its last position to the present one, and looks for a cell to swap with.
void TouchController::FollowWay() {
    const Vector2 start = Pointer::PositionBefore(), way = Pointer::Position() - start;
    // The borders are found on the board, but the shares are applied to the way in pixels. This
    // relies on equal parts of the one being equal parts of the other.
    const std::vector<float> entries = Entries(PlaceOnBoard(start), PlaceOnBoard(Pointer::Position()));
    // One step per piece between two borders, tested at its middle, so that a fast drag can't jump
    // over a cell. `Check` clears `_cellDown` when it begins a swap, which ends the loop.
    for (std::size_t i = 0; i + 1 < entries.size() && _cellDown; ++i) {
        // A piece shorter than a thousandth of the line only touches a corner. From (0, 0) to (1,
        // 1) the shares are 0, 0.5, 0.5 and 1, and the middle piece is skipped. The last piece is
        // tested however short it is, because the pointer is there now.
        const bool cutsCorner = i + 2 < entries.size() && entries[i + 1] - entries[i] < 0.001f;
        if (!cutsCorner) Check(GetTouchedCell(start + way * ((entries[i] + entries[i + 1]) / 2)), true);
    }
}

void TouchController::OnColliderUp() {
    // Must be read before `Hold` clears both fields. If the chip has changed since the press, the
    // release isn't a tap.
    const Ref<CellView> cell = _cellDown && _cellDown->Chip() == _chipDown ? _cellDown : nullptr;
    Hold(nullptr);
    if (!cell || !CanPlay()) return;
    // The field is emptied before the promise is resolved, so that a new request made in answer to
    // it isn't wiped out. The same tap can go on to set off a bomb below.
    if (_onConcreteCellClick.IsPending() && Util::Has(_concreteCells, cell->Position()))
        std::exchange(_onConcreteCellClick, nullptr).Resolve(cell);
    if (!CanFire(*cell)) return;
    // Raised before the tap takes effect, while the cell still has the chip whose kind is
    // reported.
    OnMove.Raise(cell->Chip()->Type(), nullptr);
    _playfieldView->PlayerTap(cell);
    _playfieldView->OnMove(true);
}

// While a lesson waits for a certain swap, or for one inside a range, a tap can't set off a bomb.
bool TouchController::CanFire(const CellView& cell) const {
    const ChipBaseView* chip = cell.Chip();
    return chip && chip->IsCollectOnClick() && !cell.ChipTop() && !chip->LockedForDestroying &&
           !chip->IsDestroyed() && !_concreteMove.passed.IsPending() && !_concreteRange.passed.IsPending();
}

// The cell and its chip change together here, and `OnHold` is raised only if the cell really
// changes.
void TouchController::Hold(CellView* cell) {
    if (_cellDown.Get() == cell) return;
    _cellDown = cell;
    _chipDown = cell ? cell->Chip() : nullptr;
    OnHold.Raise(cell);
}

// An empty cell is accepted, but a chip that the player can't move ends the hold. A drag without a
// held cell does nothing, so after a swap the finger must be lifted and pressed again.
void TouchController::Check(CellView* cell, bool fromDrag) {
    if (!cell || _cellDown.Get() == cell) return;
    if (cell->Chip() && !cell->Chip()->MovableByUser()) return Hold(nullptr);
    if (_cellDown)
        OnSwap(_cellDown, cell);
    else if (!fromDrag)
        Hold(cell);
}

Promise<> TouchController::OnSwap(Ref<CellView> from, Ref<CellView> to) {
    // Ends the hold at once, before any waiting, so one drag begins at most one swap.
    Hold(nullptr);
    const Ref<PlayfieldView> playfield = _playfieldView;
    const Ref<TouchController> self = this;
    const Ref<ChipBaseView> chipFrom = from->Chip(), chipTo = to->Chip();
    // The new swap waits until the last one has ended.
    while (playfield->SwapController()->IsRunning()) {
        // Gives up at once if these cells can't be swapped even now, instead of waiting for a swap
        // that would come as a surprise later.
        if (!SwapController::CanSwap(from, to)) co_return;
        // Asked in a loop, because another waiting swap may have started first when this one gets
        // its turn.
        co_await playfield->SwapController()->OnComplete();
        // During the wait this component may have gone, so `self` is tested before any member is
        // used. The chips must still be the ones that the player dragged.
        if (!self || !CanPlay() || from->Chip() != chipFrom || to->Chip() != chipTo) co_return;
    }
    // Asked only after the wait, because it resolves the lesson's promise as soon as the swap is
    // let through, before its outcome is known.
    if (!LetsThrough(*from, *to)) co_return;
    try {
        co_await playfield->PlayerSwap(from, to);
    } catch (const Rejection&) {
        co_return; // the swap had no effect, and costs no move
    }
    if (playfield) playfield->OnMove(true);
}

// --- Boosters and lessons ---

bool TouchController::AnswerPress(CellView* cell) {
    // With a lesson waiting for certain cells, a press elsewhere is reported as used up and so has
    // no effect.
    if (_onConcreteCellClick.IsPending() && (!cell || !Util::Has(_concreteCells, cell->Position())))
        return true;
    // A cell of the wrong kind leaves the booster waiting, and the press is treated like any
    // other.
    if (!_onCellClick.IsPending() || !IsCellFitToType(cell, _onCellClickType)) return false;
    _onCellClickType = SelectType::UNDEFINED;
    std::exchange(_onCellClick, nullptr).Resolve(cell);
    if (_onConcreteCellClick.IsPending()) std::exchange(_onConcreteCellClick, nullptr).Resolve(_cellDown);
    return true;
}

bool TouchController::LetsThrough(const CellView& from, const CellView& to) {
    if (_onConcreteCellClick.IsPending()) return false;
    const Vector2Int a = from.Position(), b = to.Position();
    if (SwapRule& rule = _concreteMove; rule.passed.IsPending()) {
        // The two cells may be dragged in either direction.
        const bool isSame = (a == rule.from && b == rule.to) || (a == rule.to && b == rule.from);
        if (!isSame) return false;
        std::exchange(rule.passed, nullptr).Resolve();
    }
    if (SwapRule& rule = _concreteRange; rule.passed.IsPending()) {
        // The borders belong to the range, and `from` must be its lower left corner. From (2, 1)
        // to (4, 3), cell (4, 3) is inside and (5, 3) is not. Both ends of a swap are tested.
        const auto isInside = [&](Vector2Int cell) {
            return cell.x >= rule.from.x && cell.x <= rule.to.x && cell.y >= rule.from.y &&
                   cell.y <= rule.to.y;
        };
        if (!isInside(a) || !isInside(b)) return false;
        std::exchange(rule.passed, nullptr).Resolve();
    }
    return true;
}

TouchController::CellPromise TouchController::OnCellClick(SelectType type) {
    // Whoever still waits for the earlier request is told that it won't be answered.
    _onCellClick.RejectOnce();
    _onCellClickType = type;
    return _onCellClick = CellPromise::Pending();
}

void TouchController::ResetOnCellClick() {
    _onCellClick.RejectOnce();
    _onCellClick = nullptr;
    _onCellClickType = SelectType::UNDEFINED;
}

TouchController::CellPromise TouchController::OnConcreteCellClick(std::vector<Vector2Int> positions) {
    _onConcreteCellClick.RejectOnce();
    _concreteCells = std::move(positions);
    return _onConcreteCellClick = CellPromise::Pending();
}

Promise<> TouchController::OnConcreteCellMove(Vector2Int positionFrom, Vector2Int positionTo) {
    _concreteMove.passed.RejectOnce();
    _concreteMove = {Promise<>::Pending(), positionFrom, positionTo};
    return _concreteMove.passed;
}

Promise<> TouchController::OnConcreteRangeMove(Vector2Int positionFrom, Vector2Int positionTo) {
    _concreteRange.passed.RejectOnce();
    _concreteRange = {Promise<>::Pending(), positionFrom, positionTo};
    return _concreteRange.passed;
}

void TouchController::ResetConcrete() {
    // The fields are emptied first, so that code which runs on the rejection already finds the
    // limits lifted for this request.
    std::exchange(_onConcreteCellClick, nullptr).RejectOnce();
    for (SwapRule* rule : {&_concreteMove, &_concreteRange})
        std::exchange(rule->passed, nullptr).RejectOnce();
}
