/*
 * Checks which shapes make bombs, what the bombs take alone and in pairs, and when they take it.
 * Boards are written as text, with '-' for a bomb that clears a row, '|' a column, '*' a square,
 * '+' a propeller and '@' a light ball. The first tests use Swap and Tap and compare the settled
 * text; several pair tests call the board directly and run frames themselves, so they can look on
 * while a blast is under way. Taken chips are not replaced here, so empty cells tell how many have
 * gone.
 */
#include "gameplay/BoardTest.h"
#include "gameplay/board/BoardFlight.h"

#include "engine/time/Clock.h"
#include "gameplay/chips/ChipBombAbstractView.h"

class BombTest : public BothWaysTest {};
PLAYED_BOTH_WAYS(BombTest);

TEST_P(BombTest, BigShapesMakeBombs) {
    struct Case {
        const char* what;
        Rows before;
        Vector2Int from, to;
        Rows after;
    };
    // The bomb is made in the cell that the swap goes to and then falls with the rest: in the
    // square it is made at {1, 1} and lands on {1, 0}. In the first case the swap makes RRRR in
    // the lowest row, '|' stays at {2, 0}, and the blue chip that came up rests on it.
    const Case cases[] = {
        {"a row of four, by an upright swap", {"GGRG", "RRBR"}, {2, 1}, {2, 0}, {"..B.", "GG|G"}},
        {"a column of four, by a level swap",
         {"RG", "RB", "GR", "RY"},
         {1, 1},
         {0, 1},
         {".G", ".B", ".G", "-Y"}},
        {"a row of five", {"YGRGY", "RRBRR"}, {2, 1}, {2, 0}, {"..B..", "YG@GY"}},
        {"a square", {"GYB", "RGR", "BRR"}, {0, 1}, {1, 1}, {"G..", "GY.", "B+B"}},
        {"an L", {"YBGY", "GRYB", "YRGY", "RBRR"}, {0, 0}, {1, 0}, {"Y...", "G.GY", "YBYB", "B*GY"}},
        {"a T", {"YBGY", "GYRB", "YGRY", "RBRR"}, {0, 0}, {1, 0}, {"YB..", "GY.Y", "YG.B", "B*GY"}},
    };
    for (const Case& c : cases) {
        Play({c.before});
        EXPECT_TRUE(Swap(c.from, c.to)) << c.what;
        EXPECT_EQ(Text(), c.after) << c.what;
    }
}

TEST_P(BombTest, GoOffByATap) {
    struct Case {
        const char* what;
        Rows before;
        Vector2Int tap;
        Rows after;
    };
    // What is left falls before the texts are compared. The square reaches two cells each way from
    // {1, 2}, so it takes columns 0 to 3 in full height and leaves two. The light ball finds four
    // blue chips against three green, two red and two yellow ones, and takes the blue.
    const Case cases[] = {
        {"a row", {"BGB", "G-B", "YRG"}, {1, 1}, {"...", "BGB", "YRG"}},
        {"a column through a hole", {"BGB", "R#G", "G|B", "YRG"}, {1, 1}, {"B.B", "R#G", "G.B", "Y.G"}},
        {"a square of five",
         {"BGBGBG", "G*BGYG", "YRGBRB", "BGBGBY"},
         {1, 2},
         {"....BG", "....YG", "....RB", "....BY"}},
        {"one bomb sets off another", {"BGRB", "-GY|", "YRGR"}, {0, 1}, {"....", "BGR.", "YRG."}},
        {"the most frequent colour", {"BGRY", "@RBG", "BGYB"}, {0, 1}, {".G..", ".RRY", ".GYG"}},
        {"a light ball without colours", {"-#@"}, {2, 0}, {"-#."}},
    };
    for (const Case& c : cases) {
        Play({c.before});
        Tap(c.tap);
        EXPECT_EQ(Text(), c.after) << c.what;
    }
}

class BombPairTest : public BoardTest {
protected:
    // No two neighbours share a colour, so the board starts without a match. {3, 3} is its middle.
    const Rows full{"BGRYPBG", "YPBGRYP", "GRYPBGR", "PBGRYPB", "RYPBGRY", "BGRYPBG", "YPBGRYP"};

    int EmptyCells() const {
        int count = 0;
        for (const std::string& row : Text())
            count += static_cast<int>(std::count(row.begin(), row.end(), '.'));
        return count;
    }
};

TEST_F(BombPairTest, ReachTheirCells) {
    struct Case {
        const char* pair;
        int taken;
    };
    // The swap goes to {3, 3}, where the lines meet: a row of 7, then 6 more for the column and
    // for each diagonal, 25 in all. Three rows and three columns are 21 each and share a square of
    // 9, which makes 33.
    const Case cases[] = {
        {"-|", 7 + 6 + 6 + 6}, // row, column and both diagonals
        {"|-", 7 + 6 + 6 + 6},
        {"-*", 3 * 7 + 3 * 7 - 9}, // three rows and three columns
        {"*|", 3 * 7 + 3 * 7 - 9},
        {"**", 49}, // nine by nine
        {"@@", 49},
    };
    // At scale 0 the swap and its blasts have to be over when PlayerSwap returns, as no frame is
    // run here.
    GamePlayConst::SetTimeScale(0);
    for (const Case& c : cases) {
        Rows rows = full;
        rows[3][3] = c.pair[0];
        rows[3][4] = c.pair[1];
        Play({rows});
        EXPECT_TRUE(board->PlayerSwap(Grid().GetCell({4, 3}), Grid().GetCell({3, 3})).IsResolved());
        EXPECT_EQ(EmptyCells(), c.taken) << c.pair;
        EXPECT_TRUE(board->IsAllActionsComplete()) << board->DescribeRunningActions();
    }
}

TEST_F(BombPairTest, LightBallsTurnAColourIntoBombs) {
    for (const char partner : {'-', '|', '*', '+'}) {
        Rows rows = full;
        rows[3][3] = '@';
        rows[3][4] = partner;
        Play({rows});
        board->PlayerSwap(Grid().GetCell({3, 3}), Grid().GetCell({4, 3}));
        // Bombs vanish as they go off, so they are counted in each frame and the highest number is
        // kept.
        int mostBombs = 0;
        // The limit ends the loop on a board that does not come to rest; the check after it then
        // names what is still running.
        for (int frame = 0; frame < 600 && !board->IsAllActionsComplete(); ++frame) {
            Engine::Frame();
            int bombs = 0;
            for (const auto& cell : Grid().Cells())
                bombs += cell->Chip() && ChipTypeUtils::IsBomb(cell->Chip()->Type());
            mostBombs = std::max(mostBombs, bombs);
        }
        EXPECT_GE(mostBombs, 10) << partner;
        EXPECT_TRUE(board->IsAllActionsComplete()) << board->DescribeRunningActions();
    }
}

TEST_F(BombPairTest, PropellersFlyToTheGoals) {
    // The weight reader is static, so the old one is kept and put back at the end.
    const auto weights =
        std::exchange(ChipBaseView::ReadPropellerWeight, [](ChipType, const std::string&) { return 3; });
    for (const char partner : {'+', '-', '|', '*'}) {
        Rows rows = full;
        rows[6][0] = '+';
        rows[6][1] = partner;
        // Pink is taken off the board and put back in three cells near the upper right corner. The
        // pair starts at the lower left, so pink chips can be reached by flight. Two propellers
        // must bring in all three, a propeller with another bomb at least one.
        for (std::string& row : rows) std::replace(row.begin(), row.end(), 'P', 'Y');
        rows[0][6] = rows[2][5] = rows[1][6] = 'P';
        Play({.rows = rows, .goals = {{5, 3}}});
        EXPECT_TRUE(Swap({0, 0}, {1, 0})) << partner;
        EXPECT_GE(board->Stats()->GetChipCollectedCount(ChipType::PINK), partner == '+' ? 3 : 1) << partner;
    }
    ChipBaseView::ReadPropellerWeight = weights;
}

TEST_F(BombPairTest, WhatFliesAtRiceTurnsOffWhenAnotherHitHasTakenALayer) {
    Play({.rows = {"r"}, .signs = {{'r', BoardText::Cell(ChipType::RICE, 2, 0)}}});
    CellView* cell = Grid().GetCell({0, 0});
    // The target remembers the rice as it was when aimed at. One of two layers goes and the cell
    // stays the same, so the change has to be seen in the state of the rice.
    const FlightTarget target(cell);
    EXPECT_FALSE(target.HasChanged());
    cell->ChipBottom()->Collect(nullptr);
    EXPECT_TRUE(target.HasChanged());
}

TEST_F(BombPairTest, AnUpgradedBombTakesMoreChips) {
    // The lambda reads this by reference whenever a bomb asks, so the loop below sets the level
    // for the boards that follow.
    int level;
    const auto player = ChipBombAbstractView::LevelOf.AnswerInstead([&](ChipType) { return level; });
    for (const char bomb : {'-', '*', '@', '+'}) {
        int weaker = 0;
        for (level = 1; level <= 3; ++level) {
            Rows rows = full;
            rows[0][0] = bomb;
            int taken = 0;
            for (int attempt = 0; attempt < 10; ++attempt) { // a fragment may hit what the blast takes anyway
                Play({rows});
                Tap({0, 6});
                taken += EmptyCells();
            }
            EXPECT_GT(taken, weaker) << bomb << " of level " << level;
            weaker = taken;
        }
    }
}

TEST_F(BombPairTest, ABlastSpreadsFromItsMiddle) {
    Rows rows = full;
    rows[3][3] = '*';
    Play({rows});
    board->PlayerTap(Grid().GetCell({3, 3}));
    // The blast covers one cell in 0.15 seconds, measured in a straight line: {4, 4} is 1.414
    // cells away and due at 0.2121, {1, 1} is 2.828 away and due at 0.4243. {0, 3} is three cells
    // off, beyond the square of five, and its 99 lies past the end of the loop.
    const std::pair<Vector2Int, float> cells[] = {
        {{4, 3}, 0.15f}, {{4, 4}, 0.2121f}, {{3, 5}, 0.3f}, {{1, 1}, 0.4243f}, {{0, 3}, 99.f}};
    // The chips are remembered and not their cells, as another chip may fall into a cell that was
    // emptied.
    std::vector<Ref<ChipBaseView>> chips;
    for (const auto& [cell, seconds] : cells) chips.emplace_back(At(cell));
    for (float now = 0; now < 0.6f; now += Clock::DeltaTime()) {
        for (std::size_t i = 0; i < chips.size(); ++i) {
            // Time goes in steps of a frame, so close to the due time either state is accepted.
            if (std::abs(now - cells[i].second) < 0.02f) continue;
            EXPECT_EQ(!chips[i] || chips[i]->IsDestroyed(), now > cells[i].second) << i << " at " << now;
        }
        Engine::Frame();
    }
}

TEST_F(BombPairTest, ATapOnABombThatMeetsAnotherEndsAsAnAction) {
    Play({{"...", "-*.", "..."}});
    board->PlayerSwap(Grid().GetCell({0, 1}), Grid().GetCell({1, 1}));
    Engine::RunSeconds(0.2);
    // The pair has been under way for 0.2 seconds when this tap comes. Whatever has become of the
    // bomb, the promise of the tap must not stay pending.
    const Promise<> tap = board->PlayerTap(Grid().GetCell({0, 1}));
    Settle();
    EXPECT_TRUE(tap.IsResolved()) << "honey, belts and lids wait for it";
}
