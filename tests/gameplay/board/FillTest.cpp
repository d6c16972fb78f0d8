/*
 * Checks how boards get their chips and what happens when no move is left. Random levels must
 * start without a match but with a move, stuck boards are shuffled until they can go on or are
 * lost, and faulty level data is cut to fit and logged. Most tests start a shuffle through
 * OnMove(false), which lets the board look for a move without the player making one.
 */
#include "gameplay/BoardTest.h"

#include "config/levels/LevelsData.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Files.h"
#include "gameplay/chips/ChipBaseView.h"

class FillTest : public BoardTest {
protected:
    /// Cells for chance to fill, with five colours.
    static Keep<LevelData> RandomLevel(const Rows& rows) {
        auto level = MakeLevel({.rows = rows});
        LevelChipGroup group;
        group.Chips.assign(ChipTypeUtils::ColorChips.begin(), ChipTypeUtils::ColorChips.end());
        group.Probability = 100;
        group.SetCanFall(true);
        level->Groups = {group};
        return level;
    }
};

TEST_F(FillTest, NoMatchLiesReadyAndAMoveIsPossible) {
    GamePlayConst::SetTimeScale(0);
    const Rows full(9, std::string(9, '.')), holed{"..##..", "......", ".#..#.", "......", "..##.."};
    const Rows small(4, "...."); // chance alone often leaves it without a move
    for (int i = 0; i < 3'000; ++i) {
        // Of the 3000 boards, 300 are full, 1500 small and 1200 holed: every tenth is full, the
        // other even numbers are holed and the odd ones small.
        Play(RandomLevel(i % 10 == 0 ? full : i % 2 ? small : holed));
        ASSERT_FALSE(board->CombinationFinder()->HasMatch(&Grid())) << i;
        ASSERT_TRUE(board->CombinationFinder()->GetCandidate(&Grid())) << i;
        // A cell lacks a chip exactly when it is a hole, so this finds both unfilled cells and
        // chips in holes.
        for (const auto& cell : Grid().Cells()) ASSERT_EQ(!cell->Chip(), cell->IsEmpty()) << i;
        if (i % 100 == 0) Engine::Frame();
    }
}

TEST_F(FillTest, ShufflesABoardWithoutAMove) {
    for (const float timeScale : {0.f, 1.f}) {
        GamePlayConst::SetTimeScale(timeScale);
        const Rows stuck{"RGB", "GBR", "BRG"};
        Play({.rows = stuck, .goals = {{1, 99}}});
        EXPECT_FALSE(board->CombinationFinder()->GetCandidate(&Grid()));
        board->OnMove(false);
        Settle();
        EXPECT_TRUE(board->CombinationFinder()->GetCandidate(&Grid()));
        EXPECT_EQ(board->Stats()->ShuffleCount, 1);
        EXPECT_FALSE(board->IsFinished());
        // The chips must also stand where their cells are, not just belong to them: a shuffle that
        // stopped halfway would show here.
        for (const auto& cell : Grid().Cells())
            EXPECT_EQ(cell->Chip()->Owner()->LocalPosition(), Vector3(Vector2(cell->Position())));
    }
}

TEST_F(FillTest, NobodySwapsAChipThatIsBeingShuffled) {
    Play({.rows = {"RGB", "GBR", "BRG"}, .goals = {{1, 99}}});
    const auto canSwap = [this] {
        return SwapController::CanSwap(Grid().GetCell({0, 0}), Grid().GetCell({0, 1}));
    };
    // No frame runs between the shuffle and the first question, so the chips are still on their
    // way.
    board->ChipsContainer()->Shuffle();
    EXPECT_FALSE(canSwap());
    Settle();
    EXPECT_TRUE(canSwap());
}

TEST_F(FillTest, ABoardThatNoShuffleHelpsIsLost) {
    // Four chips of four colours can't form a line of three in any order, so shuffling is
    // hopeless.
    Play({.rows = {"RG", "BY"}, .goals = {{1, 99}}});
    board->OnMove(false);
    Settle();
    EXPECT_TRUE(board->IsFinished());
    EXPECT_EQ(board->Stats()->Result, GameResult::LOSE);
    EXPECT_EQ(Text(), (Rows{"RG", "BY"})) << "as it is still seen";
}

TEST_F(FillTest, AShuffleMayAlsoSaveABoardByAMatch) {
    // The hole leaves only cells 0 to 2 for a line. The single order that helps is RRR#G, which is
    // a match at once and meets the goal of 3 reds.
    Play({.rows = {"GRR#R"}, .goals = {{static_cast<int>(ChipType::RED), 3}}});
    board->OnMove(false);
    Settle();
    EXPECT_EQ(board->Stats()->Result, GameResult::WIN);
}

TEST_F(FillTest, ABoardThatOnlyEverMatchesByItselfIsLostInTheEnd) {
    // The holes part the board into two columns of three cells. A swap inside a column only
    // reorders its own three chips, so it never makes a line; only chips that come in can.
    const auto level = MakeLevel({.rows = {"R#R", "B#B", "R#R"}, .incoming = {"..."}, .goals = {{1, 99}}});
    LevelChipGroup& group = level->Groups.emplace_back();
    group.Chips = {ChipType::RED, ChipType::BLUE};
    group.Probability = 100;
    group.SetCanFall(true);
    Play(level);
    board->OnMove(false);
    Engine::RunSeconds(120);
    EXPECT_EQ(board->Stats()->Result, GameResult::LOSE);
}

TEST_F(FillTest, BadLevelsAreCutAndLogged) {
    const auto log = Make<LogRecorder>();
    // The grid is 12 wide and 14 high, more than the board takes, and it gets four bad entries: an
    // unknown kind, a bear without room, a state that is too high and a kind that can't come in.
    auto level = RandomLevel(Rows(14, std::string(12, '.')));
    level->SetCell(3, 2, 0, std::make_shared<CellData>(CellData{777}));
    level->SetCell(8, 4, 0, std::make_shared<CellData>(CellData{static_cast<int>(ChipType::CHOCOLATE_BEAR)}));
    level->SetCell(5, 5, 0, std::make_shared<CellData>(CellData{static_cast<int>(ChipType::COOKIE), 90}));
    level->Groups[0].Chips.push_back(static_cast<ChipType>(-4));
    Play(level);
    EXPECT_EQ(Grid().Width(), GamePlayConst::MAX_WIDTH);
    EXPECT_EQ(Grid().Height(), GamePlayConst::MAX_HEIGHT);
    EXPECT_TRUE(At({3, 2})) << "filled by chance";
    EXPECT_TRUE(log->Has("Level 1, section 0, cell (3, 2): a chip of kind 777 is left out"));
    EXPECT_TRUE(log->Has("kind -4 can't come in"));
    EXPECT_TRUE(log->Has("cell (8, 4): a chip of kind 70 is left out, it has no room"));
    EXPECT_TRUE(log->Has("cell (5, 5): state 90 of kind 20 is cut to 3"));
}

TEST_F(FillTest, ACellThatNothingCanFillStaysEmpty) {
    auto level = MakeLevel({{"RRG", "GBR", "BYG"}});
    // The top row is marked to be filled, but the level names no incoming chips. Once the swap has
    // made RRR there, nothing can replace it.
    for (int x = 0; x < 3; ++x) level->GetCell(x, 2, 0)->SetParam(CellData::FILL, 1);
    for (const float timeScale : {0.f, 1.f}) {
        GamePlayConst::SetTimeScale(timeScale);
        Play(level->Clone());
        EXPECT_TRUE(Swap({2, 2}, {2, 1}));
        EXPECT_EQ(Text().front(), "...");
    }
}

TEST_F(FillTest, AgainstTheClockMovesAreSeconds) {
    auto level = MakeLevel({.rows = {"RRG", "GBR", "BYG"}, .goals = {{1, 99}}, .moves = 5});
    level->TimeLevel = true;
    Play(level);
    EXPECT_TRUE(Swap({2, 2}, {2, 1}));
    Engine::RunSeconds(1);
    // A lower bound, not an exact number, because the frames that Settle runs take time as well.
    EXPECT_GE(board->Stats()->Moves, 2) << "a swap costs none";
    Engine::RunSeconds(5);
    EXPECT_EQ(board->Stats()->Result, GameResult::LOSE);
}
