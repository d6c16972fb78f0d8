/*
 * Searches a colour grid of the section for shapes, turns each into a `Combination`, and hits its
 * chips. CheckForCollect drives this: Find puts the effect of bombs in the two cells first and the
 * matches after it, and CollectMatch takes them in that order, so bigger shapes get the chips that
 * they share with smaller ones. `_hitChips` and `_moveTold` belong to one such search and are
 * cleared at its start. Delayed searches are only noted, and OnFrame runs them when they are due.
 * The searches for possible moves try swaps on a colour grid and undo each of them.
 */
#include "gameplay/board/CombinationFinder.h"

#include "core/Util.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/ColorBoard.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/SwapController.h"
#include "gameplay/chips/BombCombinationHandlerAbstract.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

namespace {
constexpr int FramesBeforeCheck = 2;
/// Seconds in which the chips of a match fly to the cell of their new bomb.
constexpr float BombSeconds = 0.3f;
// Only right and up, so that a pair of neighbours is tried once: {2, 3} and {3, 3} meet when the
// loop is at {2, 3}.
constexpr Vector2Int SwapDirections[] = {{1, 0}, {0, 1}};

/// Counts a propeller that carries another bomb as a plain propeller.
ChipType PlainKind(ChipType bomb) {
    // Depends on the order of `ChipType`: a kind placed after LIGHTBALL and up to
    // PROPELLER_WITH_VERTICAL_BOMB is paired as a propeller.
    return bomb > ChipType::LIGHTBALL && bomb <= ChipType::PROPELLER_WITH_VERTICAL_BOMB ? ChipType::PROPELLER
                                                                                        : bomb;
}

struct BombPair {
    ChipType first, second;
    CombinationType type;
};
// Each pair stands here in one order only, because PairOf compares both ways. The five plain kinds
// make fifteen pairs, and each has its row. A new kind of bomb needs a row for each partner, or
// else swapping the two sets off nothing.
constexpr BombPair bombPairs[] = {
    {ChipType::HORIZONTAL_BOMB, ChipType::HORIZONTAL_BOMB, CombinationType::BOMB_LINE_LINE_COMBINATION},
    {ChipType::HORIZONTAL_BOMB, ChipType::VERTICAL_BOMB, CombinationType::BOMB_LINE_LINE_COMBINATION},
    {ChipType::VERTICAL_BOMB, ChipType::VERTICAL_BOMB, CombinationType::BOMB_LINE_LINE_COMBINATION},
    {ChipType::TNT, ChipType::TNT, CombinationType::BOMB_TNT_TNT_COMBINATION},
    {ChipType::HORIZONTAL_BOMB, ChipType::TNT, CombinationType::BOMB_LINE_TNT_COMBINATION},
    {ChipType::VERTICAL_BOMB, ChipType::TNT, CombinationType::BOMB_LINE_TNT_COMBINATION},
    {ChipType::LIGHTBALL, ChipType::TNT, CombinationType::BOMB_LIGHT_TNT_COMBINATION},
    {ChipType::LIGHTBALL, ChipType::HORIZONTAL_BOMB, CombinationType::BOMB_LIGHT_LINE_COMBINATION},
    {ChipType::LIGHTBALL, ChipType::VERTICAL_BOMB, CombinationType::BOMB_LIGHT_LINE_COMBINATION},
    {ChipType::LIGHTBALL, ChipType::PROPELLER, CombinationType::BOMB_LIGHT_PROPELLER_COMBINATION},
    {ChipType::PROPELLER, ChipType::PROPELLER, CombinationType::BOMB_PROPELLER_PROPELLER_COMBINATION},
    {ChipType::PROPELLER, ChipType::TNT, CombinationType::BOMB_PROPELLER_TNT_COMBINATION},
    {ChipType::PROPELLER, ChipType::HORIZONTAL_BOMB,
     CombinationType::BOMB_PROPELLER_LINE_HORIZONTAL_COMBINATION},
    {ChipType::PROPELLER, ChipType::VERTICAL_BOMB, CombinationType::BOMB_PROPELLER_LINE_VERTICAL_COMBINATION},
    {ChipType::LIGHTBALL, ChipType::LIGHTBALL, CombinationType::BOMB_LIGHT_LIGHT_COMBINATION},
};

CombinationType PairOf(ChipType a, ChipType b) {
    a = PlainKind(a);
    b = PlainKind(b);
    for (const BombPair& pair : bombPairs)
        if ((pair.first == a && pair.second == b) || (pair.first == b && pair.second == a)) return pair.type;
    return CombinationType::UNDEFINED;
}
} // namespace

CombinationFinder::CombinationFinder(PlayfieldView* playfieldView)
    : _playfieldView(playfieldView) {
    Streams::EveryFrame(this, [this] { OnFrame(); }).Tie(playfieldView);
}

// --- Finding matches and moves ---

ChipBaseView* CombinationFinder::BombOf(const CellView* cell) {
    // Accepts a null cell, so callers can pass a neighbour or swap partner without a test. What
    // makes a chip a bomb here is that a click collects it, not its type.
    ChipBaseView* chip = cell ? cell->Chip() : nullptr;
    return chip && chip->IsCollectOnClick() ? chip : nullptr;
}

bool CombinationFinder::HasMatch(GridView* grid) const {
    return ColorBoard(*grid).HasMatch();
}

CombinationFinder::Found CombinationFinder::Find(CellView* fromCell, CellView* toCell, GridView* grid,
                                                 bool needCheckBombCombinations) const {
    Found found;
    // The bomb effect has to be first in the list, since CheckForCollect hits in list order.
    // Without both cells, as in a delayed search, only matches are looked for.
    if (needCheckBombCombinations && fromCell && toCell)
        if (CombinationPtr bombs = GetBombCombination(fromCell, toCell)) found.push_back(std::move(bombs));
    FindMatches(ColorBoard(*grid), fromCell, toCell, grid, found);
    return found;
}

/// Finds each pattern in every position, the biggest first. So a line of five is found as one match of five,
/// two of four and three of three.
void CombinationFinder::FindMatches(ColorBoard board, CellView* fromCell, CellView* toCell, GridView* grid,
                                    Found& found) const {
    if (!board.HasMatch()) return;
    // `board` is a copy, so this changes nothing for FindAfterSwap, which goes on using its own
    // board for the next swaps.
    board.KeepMatched();
    for (const CombinationPattern& pattern : CombinationPattern::ALL) {
        // One set of bits for each variant: a set bit is a cell where the lower left corner of
        // that variant can lie. `all` joins them, so that each corner gives at most one match of
        // this pattern.
        std::array<ColorBoard::Cells, 4> places{};
        ColorBoard::Cells all = 0;
        for (std::size_t i = 0; i < pattern.VariantCount; ++i) {
            // Leaves out positions where an earlier variant was found.
            places[i] = board.Find(pattern.Variants[i]) & ~all;
            all |= places[i];
        }
        // `all & (all - 1)` clears the lowest set bit, for example 10100 becomes 10000, so each
        // corner is visited once. This needs FirstOf to return that same lowest bit.
        for (; all; all &= all - 1) {
            const int bit = ColorBoard::FirstOf(all);
            // Ends without a bound check, because each bit of `all` came from one of the `places`.
            std::size_t variant = 0;
            while (!(places[variant] >> bit & 1)) ++variant;
            const CombinationPattern::Variant& shape = pattern.Variants[variant];
            Combination::ChipList chips;
            chips.reserve(shape.count);
            // The chips come from the grid, not from the colour board. So both must show the same
            // state, which is why FindAfterSwap exchanges the real chips too.
            for (std::size_t i = 0; i < shape.count; ++i)
                chips.emplace_back(grid->GetChip(ColorBoard::CellOf(bit) + shape.cells[i]));
            found.push_back(
                std::make_shared<const Combination>(std::move(chips), fromCell, toCell, pattern.Type));
        }
    }
}

CombinationPtr CombinationFinder::GetBombCombination(CellView* fromCell, CellView* toCell) {
    if (!fromCell || !toCell) return nullptr;
    ChipBaseView* a = BombOf(fromCell);
    ChipBaseView* b = BombOf(toCell);
    if (!a && !b) return nullptr;
    // With one bomb, the list holds just that bomb, whichever of the two cells it is in. The
    // ordinary chip that it was swapped with takes no part in the blast.
    if (!a || !b)
        return std::make_shared<const Combination>(Combination::ChipList{a ? a : b}, fromCell, toCell,
                                                   CombinationType::BOMB_SINGLE);
    const CombinationType pair = PairOf(a->Type(), b->Type());
    if (pair == CombinationType::UNDEFINED) return nullptr;
    return std::make_shared<const Combination>(Combination::ChipList{a, b}, fromCell, toCell, pair);
}

/// Finds the matches that a swap of two cells would make. If there are any, the chips change places during
/// the search, and then go back.
void CombinationFinder::FindAfterSwap(ColorBoard& board, CellView* cell, CellView* other,
                                      Found& found) const {
    // The caller uses one board for all its tries, so the same swap is made again at the end to
    // restore it.
    board.Swap(cell->Position(), other->Position());
    if (board.HasMatch()) {
        const auto exchange = [&] {
            ChipBaseView* chip = cell->Chip();
            cell->SetChipWithoutRefill(other->Chip());
            other->SetChipWithoutRefill(chip);
        };
        // The matches must be built between these two calls. Outside them, `grid->GetChip` would
        // return the chips of the old places, and the match would list a chip of the wrong colour.
        exchange();
        FindMatches(board, cell, other, cell->Grid(), found);
        exchange();
    }
    board.Swap(cell->Position(), other->Position());
}

CombinationFinder::Found CombinationFinder::GetAllPossibleCombinations(GridView* grid) const {
    Found moves;
    const auto addTap = [&](CellView* cell) {
        moves.push_back(std::make_shared<const Combination>(Combination::ChipList{cell->Chip()}, cell,
                                                            nullptr, CombinationType::BOMB_SINGLE));
    };
    ColorBoard board(*grid);
    for (const auto& cell : grid->Cells()) {
        if (!cell->Chip() || cell->ChipTop()) continue;
        if (BombOf(cell)) addTap(cell);
        for (const Vector2Int direction : SwapDirections) {
            CellView* other = grid->GetCell(cell->Position() + direction);
            if (!other || !other->Chip() || !SwapController::CanSwap(cell, other)) continue;
            // Two neighbouring bombs are listed in both orders, since either can be the one that
            // is moved. The call below adds the first order again, and also covers a single bomb
            // swapped with an ordinary chip.
            for (const auto& [from, to] : {std::pair(cell.Get(), other), std::pair(other, cell.Get())})
                if (BombOf(from) && BombOf(to))
                    if (CombinationPtr pair = GetBombCombination(from, to)) moves.push_back(std::move(pair));
            if (BombOf(other)) addTap(other);
            if (CombinationPtr bombs = GetBombCombination(cell, other)) moves.push_back(std::move(bombs));
            FindAfterSwap(board, cell, other, moves);
        }
    }
    return moves;
}

std::optional<CombinationCandidate> CombinationFinder::GetCandidate(GridView* grid) const {
    // A bomb that isn't covered settles the matter before any colours are compared. The null
    // second cell marks the move as a tap.
    for (const auto& cell : grid->Cells())
        if (ChipBaseView* bomb = BombOf(cell); bomb && !cell->ChipTop())
            return CombinationCandidate(cell, nullptr, {bomb});

    ColorBoard board(*grid);
    for (const auto& cell : grid->Cells()) {
        if (cell->ChipTop()) continue;
        for (const Vector2Int direction : SwapDirections) {
            CellView* other = grid->GetCell(cell->Position() + direction);
            if (!other || !SwapController::CanSwap(cell, other)) continue;
            // Swapping equal colours leaves the board as it is, so it can't make a match.
            if (board.At(cell->Position()) == board.At(other->Position())) continue;
            board.Swap(cell->Position(), other->Position());
            // Asks only about the two cells, because a new match has to contain one of them. A
            // ready match elsewhere must not make this swap look like a move.
            const bool makesMatch = board.HasMatchAt(cell->Position()) || board.HasMatchAt(other->Position());
            board.Swap(cell->Position(), other->Position());
            if (makesMatch) return CombinationCandidate(cell, other, {cell->Chip(), other->Chip()});
        }
    }
    return std::nullopt;
}

// --- Hitting the chips of matches ---

CombinationFinder::Collecting
CombinationFinder::CheckForCollect(CellView* fromCell, CellView* toCell,
                                   const std::function<void(bool)>& beforeCollect,
                                   bool needCheckBombCombinations) {
    // Without a first cell, the current section is searched.
    GridView* grid = fromCell ? fromCell->Grid().Get() : _playfieldView->Grid();
    const Found found = Find(fromCell, toCell, grid, needCheckBombCombinations);
    // The guard is asked only if something was found. If it refuses, the result is the same as for
    // no match: `found` is false and `OnWrongMove` is raised. Searches without a swap come here
    // too, so its listeners must expect null cells.
    if (found.empty() || !_playfieldView->Chains.AllowsCascade()) {
        OnWrongMove.Raise(fromCell, toCell);
        if (beforeCollect) beforeCollect(false);
        return {false, Promise<>::Resolved()};
    }

    bool started = false;
    // CollectMatch calls this before each hit, but only the first call gets through to
    // `beforeCollect`. Together with the two calls with false, this makes exactly one call for
    // each search, whatever its outcome.
    const auto beforeHit = [&] {
        if (!std::exchange(started, true) && beforeCollect) beforeCollect(true);
    };
    std::vector<Promise<>> endings;
    _hitChips.clear();
    _moveTold = false;
    for (const CombinationPtr& match : found) CollectMatch(match, beforeHit, endings);
    // Matches can be found without any hit, if their chips are already gone. Then `beforeCollect`
    // gets false although `found` is true.
    if (!started && beforeCollect) beforeCollect(false);
    return {true, endings.empty() ? Promise<>::Resolved() : AllSettled(endings)};
}

void CombinationFinder::CollectMatch(const CombinationPtr& match, const std::function<void()>& beforeHit,
                                     std::vector<Promise<>>& endings) {
    // Bombs with a handler of their own are run by it as a whole. The chip loop below is skipped
    // for them, as are TellMove and the making of a new bomb.
    if (const auto pair = BombCombinationHandlerAbstract::For(
            match->ToCell ? match->ToCell->Grid().Get() : nullptr, match)) {
        OnMove.Raise(match->FromCell->Chip()->Type(), match);
        beforeHit();
        endings.push_back(pair->Run());
        return;
    }
    const auto isGone = [](const Ref<ChipBaseView>& chip) { return !chip || chip->IsDestroyed(); };
    // A chip under honey stays on the board when its match is hit. The smaller matches inside the same shape
    // must not hit it again.
    const auto isSpent = [&](const Ref<ChipBaseView>& chip) {
        return isGone(chip) || Util::Has(_hitChips, chip);
    };
    // Has to be worked out before the loop below marks the chips as hit. Only a match with no
    // spent chip makes a bomb: a line of five makes its light ball, and the two lines of four
    // inside it, which come later, make nothing.
    const bool whole = std::ranges::none_of(match->Chips, isSpent);
    // Goes before the bomb and the hits, because it reads the chips in the two cells. Later one of
    // them could be destroyed, or the new bomb could be in its place.
    TellMove(match);
    if (whole && match->CreateChipType() != ChipType::UNDEFINED) CreateBombByCombination(*match);
    for (const auto& chip : match->Chips) {
        // Tested again for each chip, since hitting one chip can destroy others of the same match.
        if (isSpent(chip)) continue;
        _hitChips.push_back(chip);
        beforeHit();
        const Promise<> ending = chip->Collect(match);
        // A rejected hit would leave the chip lying there, so it is removed directly. It is tested
        // first because the attempt itself may have destroyed it.
        if (ending.IsRejected() && chip && !chip->IsDestroyed()) chip->RemoveWithCount(0);
        // Only hits still under way are waited for. If there are none, CheckForCollect returns a
        // resolved promise.
        if (ending.IsPending()) endings.push_back(ending);
    }
}

/// Raises `OnMove` for the first match that contains one of the two swapped chips.
void CombinationFinder::TellMove(const CombinationPtr& match) {
    if (_moveTold || !match->FromCell || !match->ToCell) return;
    const ChipBaseView* from = match->FromCell->Chip();
    const ChipBaseView* to = match->ToCell->Chip();
    if (!from || !to || from->IsDestroyed() || to->IsDestroyed()) return;
    // If the match contains both chips, the one in `FromCell` is told. If it contains neither,
    // `_moveTold` stays false and the next match gets its chance.
    const ChipBaseView* moved = match->Contains(from) ? from : match->Contains(to) ? to : nullptr;
    if (!moved) return;
    _moveTold = true;
    OnMove.Raise(moved->Type(), match);
}

void CombinationFinder::CreateBombByCombination(const Combination& match) {
    // A covered chip stays in its cell, so there is no room for the bomb.
    if (!match.MainCell || match.MainCell->ChipTop()) return;
    const float bombSeconds = BombSeconds * GamePlayConst::TIME_SCALE();
    // Without a screen only the flight is left out; the bomb itself is still created below.
    if (!GamePlayConst::IsHeadless())
        for (const auto& chip : match.Chips)
            if (!chip->Cell()->ChipTop()) // a chip under honey stays on the board
                chip->Look().BecomeBomb(match.MainCell->Position(), bombSeconds);

    GridView* grid = match.MainCell->Grid();
    const Ref<ChipBaseView> bomb = _playfieldView->Factory()->Create(grid, match.CreateChipType());
    if (!bomb) return;
    bomb->SetPosition(match.MainCell->Position());
    match.MainCell->SetChip(bomb);
    // The bomb takes its cell at once, so that the place is filled, but it stays hidden and locked
    // until the chips have flown there.
    bomb->LockedForDestroying = bomb->LockedForMoving = true;
    bomb->Look().Hide(true);
    // Shared with the callback, so the action outlives this method and runs until the bomb has
    // appeared.
    const auto action = std::make_shared<RunningAction>(_playfieldView, "CombinationFinder.CreateBomb");
    bomb->After(bombSeconds, [bomb, action] {
        bomb->Look().Hide(false);
        bomb->LockedForDestroying = bomb->LockedForMoving = false;
        // Must follow the unlocking, since a bomb still locked for moving could not start to fall.
        if (bomb->MoveController()) bomb->MoveController()->CheckMove(false);
        bomb->Appear();
        action->Release();
    });
}

// --- Searches without a swap ---

void CombinationFinder::CheckForCollectDelayed() {
    if (GamePlayConst::IsHeadless()) return;
    // Repeated calls share one action and just put the search off: calls in frames 10 and 11 lead
    // to a single search in frame 13.
    if (!_pendingCheck.Holds()) _pendingCheck = RunningAction(_playfieldView, "CheckForCollectDelayed");
    _checkFrame = Clock::Frame() + FramesBeforeCheck;
}

bool CombinationFinder::CheckForCollectForced() {
    return CheckForCollect(nullptr, nullptr).found;
}

void CombinationFinder::OnFrame() {
    if (!_pendingCheck.Holds() || Clock::Frame() < _checkFrame) return;
    // Emptied before the search, so that a new request made during it is kept for a later frame.
    // The local action holds until the search returns.
    const RunningAction action = std::move(_pendingCheck);
    CheckForCollect(nullptr, nullptr);
}
