/*
 * Checks the records kept of each move: the board before it, the goals, the move as a number, void
 * swaps made on the way and whether a hint was followed. Reports are found by the number of the
 * move, starting at 1, and a void swap gets no report of its own but goes into that of the next
 * real move.
 */
#include "gameplay/BoardTest.h"

#include "config/Settings.h"
#include "engine/data/Records.h"
#include "gameplay/board/CheckMoveEfficiencyHelper.h"
#include "gameplay/board/Hints.h"
#include "gameplay/chips/ChipBaseView.h"

#include <set>

class MoveReportTest : public BoardTest {
protected:
    MoveReportTest() {
        // Made before any board, so that logging is on when Play starts the level.
        Game::Settings = Make<Settings>();
        Game::Settings->LOG_MOVES_EFFICIENCY = true;
    }
    const MoveReportDataNeural& Report(int move) {
        return *board->MoveEfficiencyHelper()->MovesReportNeural.Find(move);
    }
};

TEST_F(MoveReportTest, TellsTheMoveAndWhatCameBefore) {
    Play({.rows = {"YPBG", "RRGY", "B-RB"}, .goals = {{1, 9}, {3, 5}}});
    const int id = At({0, 0})->Id();
    Swap({0, 0}, {0, 1});
    Swap({2, 0}, {2, 1});
    Tap({1, 0});

    // The first swap was void, so move 1 is the second swap, with the first one listed as its only
    // wrong move.
    const MoveReportDataNeural& swap = Report(1);
    EXPECT_EQ(swap.FieldMatrix[0][0], (CellDataNeural{id, 1}));
    EXPECT_EQ(WriteJson(swap.Goals), R"([{"t":1,"c":9},{"t":3,"c":5}])");
    EXPECT_EQ(swap.PlayerMove.Edge, GridView::GetIndexFromCellsNew({2, 0}, {2, 1}));
    ASSERT_TRUE(swap.WrongMoves);
    EXPECT_EQ(swap.WrongMoves->size(), 1u);
    EXPECT_FALSE(swap.PlayerMove.WasHint);

    const MoveReportDataNeural& tap = Report(2);
    // A tap is numbered as a move from a cell to itself.
    EXPECT_EQ(tap.PlayerMove.Edge, GridView::GetIndexFromCellsNew({1, 0}, {1, 0}));
    EXPECT_FALSE(tap.WrongMoves);
    // The first index is y. Cell {0, 1} held R before move 1, and Y had fallen into it before move
    // 2.
    EXPECT_NE(tap.FieldMatrix[1][0], swap.FieldMatrix[1][0]) << "the board as it rested before this move";
}

TEST_F(MoveReportTest, KnowsWhetherAHintWasFollowed) {
    for (const bool follows : {true, false}) {
        Play({.rows = {"YPBGY", "RRGYP", "BYRB-"}, .goals = {{1, 9}}});
        Engine::RunSeconds(3.2);
        ASSERT_TRUE(board->Hints()->Hint());
        // The hint moves R from {2, 0} up to {2, 1}; the same swap begun at the other end must
        // count as following it.
        if (follows)
            Swap({2, 1}, {2, 0}); // the other way round
        else
            Tap({4, 0});
        EXPECT_TRUE(Report(1).PlayerMove.WasHint);
        EXPECT_EQ(Report(1).PlayerMove.UsedHint, follows);
    }
}

TEST_F(MoveReportTest, EveryMoveHasANumberOfItsOwn) {
    Play({Rows(11, "BGRYPBGRY")});
    std::set<int> numbers;
    for (const auto& cell : Grid().Cells()) {
        EXPECT_TRUE(
            numbers.insert(GridView::GetIndexFromCellsNew(cell->Position(), cell->Position())).second);
        for (const CellView* other : cell->GetAllNearCashed()) {
            const int number = GridView::GetIndexFromCellsNew(cell->Position(), other->Position());
            EXPECT_TRUE(numbers.insert(number).second);
            EXPECT_EQ(Grid().DecipherMove(number).Cell2, other);
        }
    }
    EXPECT_EQ(*numbers.begin(), 0);
    // On 9 by 11 cells there are 99 taps and 178 pairs of neighbours, each in two directions: 99 +
    // 356 = 455 different numbers, so 0 to 454 has no gaps.
    EXPECT_EQ(*numbers.rbegin(), 454);
}
