/*
 * Rates possible moves and records those that the player makes. To rate a move, it works out which
 * cells the move, the neighbours that react to it and the blasts of bombs would reach, as if the
 * swap were already done, and adds up their scores from CellsEfficiencyHelper. If the playfield
 * records moves, the constructor subscribes to the finder's events, and a move then becomes a
 * report with the board, the goals and the boosters. Wrong moves wait in a list for the next
 * report. RecalculateCurrentField and RecalculateCurrentCombinations prepare what the reports use,
 * so they belong before the move.
 */
#include "gameplay/board/CheckMoveEfficiencyHelper.h"

#include "config/Settings.h"
#include "config/items/Item.h"
#include "core/CurrentPlayer.h"
#include "core/Game.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipTNTBombView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/lessons/LevelTutorsController.h"

#include <algorithm>
#include <bitset>

namespace {
// One point of a cell's score counts 100, ten times the bonus for a single bomb. The best pairs,
// at 1000, are therefore worth as much as ten such points.
constexpr int PointsForHit = 100;
constexpr int PointsForBomb = 10;
constexpr int PointsForShape = 10;

int PointsForPair(CombinationType pair) {
    switch (pair) {
    case CombinationType::BOMB_LINE_TNT_COMBINATION:
    case CombinationType::BOMB_TNT_TNT_COMBINATION:
        return 200;
    case CombinationType::BOMB_LIGHT_TNT_COMBINATION:
    case CombinationType::BOMB_LIGHT_LINE_COMBINATION:
    case CombinationType::BOMB_LIGHT_PROPELLER_COMBINATION:
    case CombinationType::BOMB_LIGHT_LIGHT_COMBINATION:
        return 1000;
    case CombinationType::BOMB_PROPELLER_TNT_COMBINATION:
        return 500;
    case CombinationType::BOMB_PROPELLER_LINE_HORIZONTAL_COMBINATION:
    case CombinationType::BOMB_PROPELLER_LINE_VERTICAL_COMBINATION:
        return 100;
    default:
        return 20;
    }
}

PlayerMoveNeural MoveNow(Vector2Int from, Vector2Int to) {
    using Place = PlayerMoveNeural::Coordinates;
    return {.From = Place{from.x, from.y},
            .To = Place{to.x, to.y},
            .Edge = GridView::GetIndexFromCellsNew(from, to),
            .TimeStamp = GameTime::Now()};
}

/// Tells where the chips would lie after the swap of a move, without changing the board.
class SwappedBoard {
public:
    explicit SwappedBoard(const Combination& move)
        : _from(move.FromCell)
        , _to(move.ToCell) {}

    // A click names only one cell; At and CellOf then give the board as it stands.
    bool IsSwapped() const { return _from && _to; }
    ChipBaseView* At(const CellView* cell) const {
        if (IsSwapped() && cell == _from) return _to->Chip();
        if (IsSwapped() && cell == _to) return _from->Chip();
        return cell->Chip();
    }
    // The inverse of At: for a swap of 2:3 and 3:3, the chip now at 2:3 gets the cell 3:3. Only
    // main chips trade places.
    CellView* CellOf(const ChipBaseView& chip) const {
        if (IsSwapped() && _from->Chip() == &chip) return _to;
        if (IsSwapped() && _to->Chip() == &chip) return _from;
        return chip.Cell();
    }

private:
    CellView* _from;
    CellView* _to;
};

/// A list of cells without duplicates, in the order in which they were added.
class CellSet {
public:
    void Add(CellView* cell) {
        if (!cell) return;
        // If MAX_HEIGHT were 12, 2:3 would become 2 * 12 + 3 = 27. The number is unique only
        // within one grid no larger than MAX_WIDTH by MAX_HEIGHT, so a set must not mix cells of
        // two grids.
        const auto place = static_cast<std::size_t>(cell->X() * GamePlayConst::MAX_HEIGHT + cell->Y());
        if (_known[place]) return;
        _known[place] = true;
        cells.push_back(cell);
    }
    std::vector<CellView*> cells;

private:
    std::bitset<GamePlayConst::MAX_WIDTH * GamePlayConst::MAX_HEIGHT> _known;
};

// The main chip is passed in because the swap may have changed it; the bottom and top chips stay
// with their cell.
bool FeelsNeighbour(const CellView& cell, const ChipBaseView* mainChip, ChipType taken) {
    const auto feels = [taken](const ChipBaseView* chip) {
        return chip && chip->OnNearCollectAvailable(taken);
    };
    return feels(mainChip) || feels(cell.ChipBottom()) || feels(cell.ChipTop());
}

void AddBlast(const GridView& grid, const ChipBaseView& bomb, Vector2Int place, CellSet& set) {
    Vector2Int from = place, to = place;
    switch (bomb.Type()) {
    case ChipType::HORIZONTAL_BOMB:
        from.x = 0, to.x = grid.Width() - 1;
        break;
    case ChipType::VERTICAL_BOMB:
        from.y = 0, to.y = grid.Height() - 1;
        break;
    case ChipType::TNT: {
        // A force of 1 covers 3 by 3 cells, a force of 2 covers 5 by 5. Places beyond the edge
        // give null, which CellSet drops.
        const int force = static_cast<const ChipTNTBombView&>(bomb).Force;
        from = place - Vector2Int{force, force}, to = place + Vector2Int{force, force};
        break;
    }
    default:
        return;
    }
    for (int x = from.x; x <= to.x; ++x)
        for (int y = from.y; y <= to.y; ++y) set.Add(grid.GetCell({x, y}));
}
} // namespace

std::vector<CellView*>
CheckMoveEfficiencyHelper::GetAffectedCellsByCombination(const Combination& combination) {
    const SwappedBoard board(combination);
    CellSet set;
    // For a swap, the chips count where they will lie after it; for a click, the one cell named is
    // enough.
    if (board.IsSwapped())
        for (const auto& chip : combination.Chips) set.Add(board.CellOf(*chip));
    else
        set.Add(combination.FromCell ? combination.FromCell : combination.ToCell);
    if (set.cells.empty()) return {};

    const GridView& grid = *set.cells.front()->Grid();
    // The count is fixed before the loop, as Add makes the same list longer. Otherwise neighbours
    // would count as taken too, and their own neighbours would follow. Access by index also stays
    // valid when the vector grows.
    for (std::size_t i = 0, count = set.cells.size(); i < count; ++i) {
        const ChipBaseView* taken = board.At(set.cells[i]);
        if (!taken) continue;
        for (const Vector2Int step : CellView::NEAR_CELLS) {
            CellView* cell = grid.GetCell(set.cells[i]->Position() + step);
            if (cell && FeelsNeighbour(*cell, board.At(cell), taken->Type())) set.Add(cell);
        }
    }
    // The new count takes in the neighbours. If the list holds 3 matched cells and 2 neighbours,
    // bombs in these 5 go off, but a bomb that only their blasts reach sets off nothing further.
    for (std::size_t i = 0, count = set.cells.size(); i < count; ++i)
        if (const ChipBaseView* chip = board.At(set.cells[i]))
            AddBlast(grid, *chip, set.cells[i]->Position(), set);
    return std::move(set.cells);
}

bool CheckMoveEfficiencyHelper::ServesGoal(const Combination& combination, const Scores& cellsEffectivity) {
    return std::ranges::any_of(GetAffectedCellsByCombination(combination), [&](const CellView* cell) {
        return cellsEffectivity[cell->Grid()->IndexOf(cell->Position())] > 0;
    });
}

// Cells scored 1 and 2, one bomb, and a MainCell in row 2 of a board 9 high give 100 * 3 + 10 + (9
// - 2) / 2 = 313, if the type brings no points for its shape.
int CheckMoveEfficiencyHelper::GetCombinationEffectivity(const Combination& combination,
                                                         const Scores& cellsEffectivity) {
    const auto hasBomb = [](const CellView* cell) {
        return cell && cell->Chip() && cell->Chip()->IsCollectOnClick();
    };
    const bool fromBomb = hasBomb(combination.FromCell), toBomb = hasBomb(combination.ToCell);
    int score = 0;
    const GridView* grid = nullptr;
    for (const CellView* cell : GetAffectedCellsByCombination(combination)) {
        grid = cell->Grid();
        score += PointsForHit * cellsEffectivity[grid->IndexOf(cell->Position())];
    }
    if (fromBomb && toBomb)
        score += PointsForPair(combination.Type);
    else if (fromBomb || toBomb)
        score += PointsForBomb;
    // This relies on the enum's order and its numbers: a type with the value 3 would bring 30
    // points, and renumbering the enum changes the scores.
    if (combination.Type >= CombinationType::MATCH4_ROW && combination.Type <= CombinationType::MATCH5)
        score += PointsForShape * static_cast<int>(combination.Type);
    // A move further down scores higher, because more chips fall after it.
    if (grid && combination.MainCell) score += (grid->Height() - combination.MainCell->Y()) / 2;
    return score;
}

// --- Reports ---

namespace {
Vector2Int PlaceOf(const CellView* cell) {
    return cell ? cell->Position() : Vector2Int();
}

CellDataNeural Describe(const CellView& cell) {
    CellDataNeural data;
    const auto write = [&](const ChipBaseView* chip, std::initializer_list<CellDataNeural::Place> places) {
        if (!chip) return;
        const int values[] = {chip->Id(), chip->SavedType(), chip->EffectiveState(), chip->EffectiveParam()};
        // Values and places are walked side by side. The layers other than the main one name three
        // places, so their parameter is left out; a list must not name more than four.
        const int* value = values;
        for (const auto place : places) data.SetParam(place, *value++);
    };
    using Data = CellDataNeural;
    write(cell.Chip(), {Data::CHIP_ID, Data::CHIP_TYPE, Data::CHIP_STATE, Data::CHIP_PARAM});
    write(cell.ChipBottom(), {Data::BOTTOM_CHIP_ID, Data::BOTTOM_CHIP_TYPE, Data::BOTTOM_CHIP_STATE});
    write(cell.ChipTop(), {Data::TOP_CHIP_ID, Data::TOP_CHIP_TYPE, Data::TOP_CHIP_STATE});
    write(cell.ChipBottomHidden(), {Data::HIDDEN_CHIP_ID, Data::HIDDEN_CHIP_TYPE, Data::HIDDEN_CHIP_STATE});
    return data;
}

/// The unlocked boosters that the player has for use during a level, and how many of each.
std::vector<ItemCount> OwnedBoosts() {
    std::vector<ItemCount> owned;
    if (!Game::Settings) return owned;
    for (const ItemCount& boost : Game::Settings->GameBoosts)
        if (const Item* item = boost.Item();
            item && CurrentLevel() >= item->NeedLevel && item->UserAmount() > 0)
            owned.push_back(item->UserItemCount());
    return owned;
}

CombinationScore ScoreOf(const Combination& combination, int score) {
    CombinationScore result;
    for (const auto& [value, name] : EnumNames<CombinationType>::List())
        if (value == static_cast<std::int64_t>(combination.Type)) result.Type = name;
    result.Score = score;
    if (combination.Chips.empty()) return result;
    auto& chips = result.Chips.emplace();
    for (const auto& chip : combination.Chips) chips.push_back(chip ? static_cast<int>(chip->Type()) : 0);
    return result;
}

// The swapped cells aren't compared, so two moves that match the same chips with the same type
// count as one move, whatever the order of the chips.
bool IsSameMove(const Combination& a, const Combination& b) {
    return &a == &b || (a.Type == b.Type && a.Chips.size() == b.Chips.size() &&
                        std::ranges::all_of(a.Chips, [&](const auto& chip) { return b.Contains(chip); }));
}
} // namespace

CheckMoveEfficiencyHelper::CheckMoveEfficiencyHelper(PlayfieldView* playfieldView)
    : _playfieldView(playfieldView) {
    if (!playfieldView->RecordsMoves()) return;
    CombinationFinder& finder = *playfieldView->CombinationFinder();
    finder.OnMove.Add(this, [this](ChipType, const CombinationPtr& move) { SaveMoveNeural(*move); });
    finder.OnWrongMove.Add(this, [this](CellView* from, CellView* to) { SaveWrongMoveNeural(from, to); });
}

void CheckMoveEfficiencyHelper::RecalculateCurrentField() {
    const GridView& grid = *_playfieldView->Grid();
    _currentField.assign(static_cast<std::size_t>(grid.Height()), {});
    // Rows come first, so a place is read as _currentField[y][x]. GetCell must give a cell for all
    // of them; a hole is a cell too, only without data.
    for (int y = 0; y < grid.Height(); ++y)
        for (int x = 0; x < grid.Width(); ++x)
            _currentField[static_cast<std::size_t>(y)].emplace_back(Describe(*grid.GetCell({x, y})));
}

bool CheckMoveEfficiencyHelper::IsHinted(const Combination& combination) const {
    if (!_lastHelpCombination) return false;
    const CellView* from = combination.FromCell;
    const CellView* to = combination.ToCell;
    const CellView* cell1 = _lastHelpCombination->Cell1;
    const CellView* cell2 = _lastHelpCombination->Cell2;
    return (from == cell1 && to == cell2) || (from == cell2 && to == cell1);
}

void CheckMoveEfficiencyHelper::SaveMoveNeural(const Combination& combination) {
    const Vector2Int from = PlaceOf(combination.FromCell);
    PlayerMoveNeural move = MoveNow(from, combination.ToCell ? combination.ToCell->Position() : from);
    // This must come before SaveReport, which clears the hint.
    move.UsedHint = IsHinted(combination);
    SaveReport(std::move(move), 0);
}

void CheckMoveEfficiencyHelper::SaveMoveNeural(const Item& boost, const std::vector<CellView*>& boostCells) {
    const Vector2Int from = boostCells.empty() ? Vector2Int() : boostCells[0]->Position();
    SaveReport(MoveNow(from, boostCells.size() > 1 ? boostCells[1]->Position() : from), boost.Id);
}

void CheckMoveEfficiencyHelper::SaveReport(PlayerMoveNeural move, int boostUsed) {
    // Otherwise the report shows the board as it was at the last RecalculateCurrentField, not as
    // it is now.
    if (_currentField.empty()) RecalculateCurrentField();
    const GameStats& stats = *_playfieldView->Stats();
    MoveReportDataNeural report;
    report.FieldMatrix = _currentField;
    for (const GameGoal* goal : stats.GetGoalsForGrid(_playfieldView->CurrentGridIndex()))
        report.Goals.push_back({static_cast<int>(goal->ChipType), goal->CountLeft()});
    report.PlayerMove = std::move(move);
    report.PlayerMove.WasHint = _lastHelpCombination.has_value();
    report.MovesLeft = stats.Moves;
    report.Boosts = OwnedBoosts();
    report.BoostUsed = boostUsed;
    report.TutorStep = _playfieldView->TutorController()->CurrentTutorStepToLog();
    // The exchange hands the list over and leaves an empty one, so a wrong move appears in one
    // report only.
    if (!_savedWrongMoves.empty()) report.WrongMoves = std::exchange(_savedWrongMoves, {});
    if (!_savedClosedBoostsClicks.empty()) report.BoostsClicked = std::exchange(_savedClosedBoostsClicks, {});
    _lastHelpCombination.reset();
    // SaveMove draws from the same counter, so a number is used in only one of the two
    // collections.
    MovesReportNeural[_moves++] = std::move(report);
}

void CheckMoveEfficiencyHelper::SaveWrongMoveNeural(const CellView* fromCell, const CellView* toCell) {
    if (!fromCell && !toCell) return; // a search for matches, without a swap
    PlayerMoveNeural move =
        MoveNow(PlaceOf(fromCell ? fromCell : toCell), PlaceOf(toCell ? toCell : fromCell));
    // The hint is read but not cleared, so it still counts for the next proper move.
    move.WasHint = _lastHelpCombination.has_value();
    _savedWrongMoves.push_back(std::move(move));
}

void CheckMoveEfficiencyHelper::RecalculateCurrentCombinations() {
    GridView* grid = _playfieldView->Grid();
    const Scores scores = grid->EfficiencyHelper().GetCellsEffectivity();
    _currentCombinations.clear();
    for (const CombinationPtr& move : _playfieldView->CombinationFinder()->GetAllPossibleCombinations(grid))
        _currentCombinations.emplace_back(move, GetCombinationEffectivity(*move, scores));
    // The best move comes first, and moves with equal scores stay in the finder's order. SaveMove
    // relies on this sorting.
    std::ranges::stable_sort(_currentCombinations,
                             [](const auto& a, const auto& b) { return a.second > b.second; });
}

void CheckMoveEfficiencyHelper::SaveMove(const CombinationPtr& combination) {
    MoveReportData report;
    int playerScore = -1;
    for (const auto& [move, score] : _currentCombinations) {
        report.AllCombinations.push_back(ScoreOf(*move, score));
        // The first match wins, which is the one with the highest score: if the same move is
        // listed with 313 and 210, 313 is reported. A move that isn't in the list gets -1.
        if (playerScore < 0 && IsSameMove(*combination, *move)) playerScore = score;
    }
    report.PlayerMove = ScoreOf(*combination, playerScore);
    MovesReport[_moves++] = std::move(report);
}
