/*
 * Checks where chips fall, how fast, and what happens when falling meets a swap. FallTest runs
 * each case headless and frame by frame and compares only the settled board, while FallFramesTest
 * looks at single frames and so needs a board that plays in time.
 */
#include "gameplay/BoardTest.h"

#include "gameplay/chips/ChipBaseView.h"

class FallTest : public BothWaysTest {};
PLAYED_BOTH_WAYS(FallTest);

TEST_P(FallTest, FindsItsWay) {
    struct Case {
        const char* what;
        Rows before;
        std::vector<Vector2Int> removed;
        Rows after;
    };
    // Rows are written from the top, but y counts from the bottom. In "through holes", removing
    // {0, 0} takes R, and B falls from y 3 past both holes to y 0.
    const Case cases[] = {
        {"straight down before sideways",
         {"BYB", "YBP", "GYR"},
         {{0, 0}, {1, 0}, {2, 0}},
         {"...", "BYB", "YBP"}},
        {"through holes", {"B", "#", "#", "R"}, {{0, 0}}, {".", "#", "#", "B"}},
        {"not into a column that fills from above", {"BBG", "YGB", "GYR"}, {{1, 0}}, {"B.G", "YBB", "GGR"}},
        {"not into a column that is open to its top", {"B#", "Y.", "GR"}, {}, {"B#", "Y.", "GR"}},
    };
    for (const Case& c : cases) {
        Play({c.before});
        for (const Vector2Int cell : c.removed) At(cell)->Remove(0);
        Settle();
        EXPECT_EQ(Text(), c.after) << c.what;
    }
}

TEST_P(FallTest, NobodyTakesThePlaceUnderAHoleThatAChipFallsThrough) {
    // R starts at {0, 3} and has to end at {0, 1}, below the hole at {0, 2}. G from {1, 1} wants
    // the same cell, and its swap must fail.
    Play({{"RB###", "#Y###", ".G###", "BYPPP"}}); // with a match elsewhere, a swap is not undone
    At({0, 3})->MoveController()->CheckMove(true);
    Engine::RunFrames(3);
    EXPECT_FALSE(Swap({1, 1}, {0, 1}));
    EXPECT_EQ(Text(), (Rows{".B###", "#Y###", "RG###", "BY..."}));
}

class FallFramesTest : public BoardTest {};

TEST_F(FallFramesTest, GrowsFasterCellByCell) {
    Play({{"B", ".", ".", ".", ".", "."}});
    ChipBaseView* chip = At({0, 5});
    chip->MoveController()->CheckMove(false);
    std::vector<int> frames; // of each cell
    // The limit of 100 frames lets a stuck chip fail the comparison below instead of hanging the
    // test.
    for (int frame = 1; chip->Y() > 0 && frame < 100; ++frame) {
        const int y = chip->Y();
        Engine::Frame();
        if (chip->Y() != y) frames.push_back(frame);
    }
    // The steps take 7, 6, 5, 4 and 3 frames, each one frame less than the step before.
    EXPECT_EQ(frames, (std::vector<int>{7, 13, 18, 22, 25}));
    EXPECT_EQ(chip->Owner()->LocalPosition(), Vector3(0, 0));
}

TEST_F(FallFramesTest, NoChipFallsWhileItIsSwapped) {
    Play({.rows = {"..", "cR", "GB"}, .signs = {{'c', BoardText::Cell(ChipType::COOKIE)}}});
    const ChipBaseView* chip = At({1, 1});
    Grid().GetCell({0, 0})->SetChipWithoutRefill(nullptr); // it could slide in there, but nobody has woken it
    board->PlayerSwap(Grid().GetCell({1, 1}), Grid().GetCell({1, 2}));
    EXPECT_FALSE(chip->MoveController()->IsMoving());
    Settle();
    // R ends diagonally below its start, in the emptied cell, although the cookie stands right
    // above that cell.
    EXPECT_EQ(chip->Position(), (Vector2Int{0, 0}));
}

TEST_F(FallFramesTest, ABoardMayBeLeftWhileChipsAreSwapped) {
    Play({.rows = {"RG", "GB"}});
    board->PlayerSwap(Grid().GetCell({0, 0}), Grid().GetCell({1, 0}));
    Engine::Frame();
    board->Owner()->Destroy(); // an error that nobody hears of fails the test
    for (int frame = 0; frame < 30; ++frame) Engine::Frame();
}

TEST_F(FallFramesTest, CountsFramesByTheTimeScale) {
    GamePlayConst::SetTimeScale(0.5f);
    // Half the time scale doubles the frames: the 7 and 3 of the first and fifth cell in the fall
    // above become 14 and 6.
    EXPECT_EQ(GamePlayConst::FRAMES_MOVE_CHIP_START(), 14);
    EXPECT_EQ(GamePlayConst::FRAMES_MOVE_CHIP_START_MIN(), 6);
    GamePlayConst::SetTimeScale(0);
    EXPECT_EQ(GamePlayConst::FRAMES_MOVE_CHIP_START(), 1) << "a held board must not divide by it";
}
