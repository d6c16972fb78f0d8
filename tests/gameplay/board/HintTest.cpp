/*
 * Checks which move the board would suggest, when the hint is shown, and how much each cell is
 * worth for the goals. The finder's choice is tested on still boards, and its yes or no is
 * compared with the quicker search that decides on shuffles. The timed tests then let seconds pass
 * and follow one hint as it appears, fades and yields to the player.
 */
#include "gameplay/BoardTest.h"

#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/Hints.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/chips/ChipBaseView.h"

class HintTest : public BoardTest {};

TEST_F(HintTest, PrefersBigShapesThenPairsThenLines) {
    struct Case {
        const char* what;
        Rows rows;
        Vector2Int cell;
        std::optional<Vector2Int> other;
    };
    // In the first case R at {2, 0} moves up and completes RRRR, which beats swapping the two
    // bombs at {0, 2} and {1, 2}. In the second, G stands where the fourth R was, the same swap
    // gives only three, and the bombs win.
    const Case cases[] = {
        {"four before a pair", {"**GY", "RRBR", "YBRG"}, {2, 0}, Vector2Int{2, 1}},
        {"a pair before three", {"**GY", "RRBG", "YBRG"}, {0, 2}, Vector2Int{1, 2}},
        {"three before a bomb", {"*PGY", "RRBG", "YBRG"}, {2, 0}, Vector2Int{2, 1}},
        {"a bomb when there is nothing else", {"*BG", "RYB"}, {0, 1}, std::nullopt},
    };
    for (const Case& c : cases) {
        Play({c.rows});
        const auto best = board->CombinationFinder()->GetBestCandidate(&Grid());
        ASSERT_TRUE(best) << c.what;
        EXPECT_EQ(best->Cell1->Position(), c.cell) << c.what;
        // A candidate without a second cell is a tap, so a missing Cell2 is compared as nullopt.
        EXPECT_EQ(best->Cell2 ? std::optional(best->Cell2->Position()) : std::nullopt, c.other) << c.what;
    }
}

/// Otherwise a board is shuffled, or lost, under a player who sees a move.
TEST_F(HintTest, AgreesWithTheShuffleOnWhetherAMoveIsLeft) {
    GamePlayConst::SetTimeScale(0);
    const CellData underHoney = BoardText::Cell(ChipType::RED, 0, 0, BoardText::Cell(ChipType::HONEY_TOP));
    for (int number = 0; number < 4096; ++number) { // each way to fill six cells with four signs
        Rows rows(2, "...");
        int rest = number;
        for (std::string& row : rows)
            for (char& cell : row) {
                // The number is read in base 4, lowest digit first. 5 has the digits 1, 1, 0, 0,
                // 0, 0 and gives the rows "GGR" and "RRR".
                cell = "RGh#"[rest % 4];
                rest /= 4;
            }
        Play({.rows = rows, .signs = {{'h', underHoney}}});
        const CombinationFinder& finder = *board->CombinationFinder();
        // Boards with a ready match are left out: the question of a move left is only put to
        // boards without one.
        if (finder.HasMatch(&Grid())) continue;
        ASSERT_EQ(finder.GetCandidate(&Grid()).has_value(), finder.GetBestCandidate(&Grid()).has_value())
            << testing::PrintToString(rows);
    }
}

TEST_F(HintTest, ShowsASwapIntoAnEmptyCellWhenItIsTheOnlyMove) {
    Play({.rows = {"RR.", "##R"}, .goals = {{1, 99}}});
    Engine::RunSeconds(4);
    ASSERT_TRUE(board->Hints()->Hint());
    EXPECT_EQ(board->Hints()->Hint()->GetNeedToMoveChip(), At({2, 0}));
    EXPECT_TRUE(Swap({2, 0}, {2, 1}));
}

TEST_F(HintTest, ComesAndGoesWhileThePlayerWaits) {
    Play({.rows = {"YPBG", "RRGY", "BYRB"}, .goals = {{1, 99}}});
    const auto& hints = *board->Hints();
    // The hint is missing at 2.9 seconds, there at 3.1, gone at 7.1 and back at 10.1.
    Engine::RunSeconds(2.9);
    EXPECT_FALSE(hints.Hint());
    Engine::RunSeconds(0.2);
    ASSERT_TRUE(hints.Hint());
    EXPECT_EQ(hints.Hint()->GetNeedToMoveChip(), At({2, 0}));
    // These are the cells of the finished line, so they include {2, 1}, where the red chip goes,
    // and not {2, 0}, where it still stands.
    EXPECT_EQ(hints.Hint()->GetAllPositionsInResultCombination(),
              (std::vector<Vector2Int>{{0, 1}, {1, 1}, {2, 1}}));
    Engine::RunSeconds(4);
    EXPECT_FALSE(hints.Hint());
    Engine::RunSeconds(3);
    ASSERT_TRUE(hints.Hint());
    Swap({2, 0}, {2, 1});
    EXPECT_FALSE(hints.Hint());
}

TEST_F(HintTest, IsGoneWhileABoosterIsAimed) {
    Play({.rows = {"YPBG", "RRGY", "BYRB"}, .goals = {{1, 99}}});
    const auto& hints = *board->Hints();
    Engine::RunSeconds(3.1);
    ASSERT_TRUE(hints.Hint());
    board->TouchController()->OnCellClick(TouchController::SelectType::CELL);
    Engine::Frame();
    EXPECT_FALSE(hints.Hint());
    Engine::RunSeconds(4);
    EXPECT_FALSE(hints.Hint());
    board->TouchController()->ResetOnCellClick();
    // The wait starts anew once the booster is put away: the 4 seconds spent aiming don't count.
    Engine::RunSeconds(3.1);
    EXPECT_TRUE(hints.Hint());
}

TEST_F(HintTest, CellsAreWorthWhatTheyGiveTheGoals) {
    Play({.rows = {"BRG", "RGB", "#BY"}, .goals = {{1, 5, 2}, {3, 1}, {2, 9, 0, 1}}});
    auto& helper = Grid().EfficiencyHelper();
    // The list goes column by column, each from the bottom: 0, 1, 3 are the hole, R and B of
    // column 0. Every B is worth 3, every R 1, and G and Y nothing.
    EXPECT_EQ(helper.GetCellsEffectivity(), (std::vector<int>{0, 1, 3, 3, 0, 1, 0, 3, 0}));
    board->Stats()->OnCollect(ChipType::RED, 0, 1);
    helper.OnPropellerStartFly({1, 0});
    helper.OnPropellerStartFly({1, 0});
    helper.OnPropellerEndFly({1, 0});
    // The collected red one brings R down to 0. Of two propellers sent to {1, 0} one has landed,
    // so one is still coming and that B counts 0, while the other two keep their 3.
    EXPECT_EQ(helper.GetCellsEffectivity(), (std::vector<int>{0, 0, 3, 0, 0, 0, 0, 3, 0}));
}
