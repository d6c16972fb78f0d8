/*
 * Plays finger gestures on small boards and checks what they cost and collect. The helpers turn
 * cells into screen pixels, feed them to the shared Pointer and run frames, so the board meets a
 * gesture as input and not as a call. Press, Move and Release each run a single frame, which lets
 * a test change the board or begin another gesture while one is under way; Drag and Flick end by
 * letting the board settle. The outcome is read from the moves left and the chips collected in
 * Stats.
 */
#include "gameplay/BoardTest.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Pointer.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/chips/ChipBaseView.h"

class TouchTest : public BoardTest {
protected:
    // Rows are written from the top and cells count from the bottom left, so {1, 0} is the bomb
    // '-' and {2, 0} the red chip beside it. Taking that chip up to {2, 1} turns RRGY into RRRY,
    // the match that several tests use. A goal of 99 is more than twelve cells hold, so this match
    // does not win the level.
    TouchTest() { Play({.rows = {"YPBG", "RRGY", "B-RB"}, .goals = {{1, 99}}, .moves = 3}); }

    TouchController& Touch() { return *board->TouchController(); }
    int Moves() { return board->Stats()->Moves; }
    static Vector2 ScreenOf(const Vector3& world) { return Camera::Main().WorldToScreen(world); }

    // The cell must exist, as its own object gives the place to press.
    void Press(Vector2Int cell) {
        Pointer::Press(ScreenOf(Grid().GetCell(cell)->Owner()->Position()));
        Engine::Frame();
    }
    // The place is worked out from the grid without looking up a cell, so a target beside the
    // board such as {1, -3} is allowed.
    void Move(Vector2Int cell) {
        Pointer::Move(ScreenOf(Grid().Owner()->ToWorld(Vector3(Vector2(cell)))));
        Engine::Frame();
    }
    void Release() {
        Pointer::Release();
        Engine::Frame();
    }
    void Drag(Vector2Int from, Vector2Int to) {
        Press(from);
        Move(to);
        Release();
        Settle();
    }
    void Tap(Vector2Int cell) { Drag(cell, cell); }
    /// Places in cells, all within one frame, from the press to the release.
    void Flick(const std::vector<Vector2>& way) {
        for (const Vector2 place : way) {
            const Vector2 pixel = ScreenOf(Grid().Owner()->ToWorld(Vector3(place)));
            place == way.front() ? Pointer::Press(pixel) : Pointer::Move(pixel);
        }
        // No frame has run since the press, so the board meets the whole way and the release
        // together.
        Pointer::Release();
        Engine::RunFrames(2);
        Settle();
    }
};

TEST_F(TouchTest, SpendsAMoveOnlyForWhatDoesSomething) {
    Drag({0, 0}, {0, 1});
    EXPECT_EQ(Moves(), 3) << "void swap";
    Drag({2, 0}, {3, 1});
    EXPECT_EQ(Moves(), 3) << "diagonal";
    Drag({2, 0}, {2, 1});
    EXPECT_EQ(Moves(), 2);
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::RED), 3);
    // The match was in the row above, so the bomb is still at {1, 0}.
    Drag({1, 0}, {1, -3});
    EXPECT_EQ(Moves(), 1) << "a bomb that is released beside the board still fires";
}

TEST_F(TouchTest, ASecondGestureDuringASwapIsFree) {
    Press({2, 0});
    Move({2, 1});
    Release();
    // Release has run one frame and nothing has settled, so the first swap is still on its way.
    // The one move spent is that of the first swap.
    Drag({0, 2}, {1, 2});
    EXPECT_EQ(Moves(), 2);
}

TEST_F(TouchTest, AGestureDoesNotOutliveTheLastMove) {
    Press({2, 0});
    // The moves run out between press and swipe. The swipe would make the red match if the press
    // still counted.
    board->Stats()->Moves = 0;
    Move({2, 1});
    Release();
    Settle();
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::RED), 0);

    board->Stats()->Moves = 1;
    // The same with a bomb: a move is left at the press and none at the release, so it must stay.
    Press({1, 0});
    board->Stats()->Moves = 0;
    Release();
    EXPECT_TRUE(At({1, 0}));
}

TEST_F(TouchTest, AGestureDoesNotOutliveItsSection) {
    const auto level = MakeLevel({.rows = {"YPB|", "BGYP"}, .goals = {{1, 99}, {5, 1, 0, 1}}, .moves = 3});
    level->Grid.push_back(MakeLevel({.rows = {"YPYB", "RGGY"}})->Grid.front());
    level->ParseGridListToRaw();
    Play(level);
    Press({0, 0});
    Pointer::Move({});
    // Counting one pink chip and calling OnMove brings the change of section about while the
    // finger stays down. It spends no move, as the three left at the end show.
    board->CountCollected(ChipType::PINK, 1);
    board->OnMove(false);
    Settle();
    ASSERT_EQ(board->CurrentGridIndex(), 0);
    Move({1, 0});
    Release();
    Settle();
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::GREEN), 0);
    EXPECT_EQ(Moves(), 3);
}

TEST_F(TouchTest, OnlyABonusLevelIsOverWithItsLastCashbox) {
    for (const ChipType goal : {ChipType::MONEY, ChipType::PINK}) {
        Play({.rows = {"Y$BG", "RRGY", "BPRB"},
              .goals = {{static_cast<int>(goal), 99}},
              .signs = {{'$', BoardText::Cell(ChipType::CASHBOX, 1)}}});
        // The one cashbox goes before the swipe. With money as the goal the level is over by then
        // and the red match is ignored; with pink as the goal play goes on and three red chips are
        // taken.
        At({1, 2})->Remove(0);
        Drag({2, 0}, {2, 1});
        EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::RED), goal == ChipType::PINK ? 3 : 0);
    }
}

TEST_F(TouchTest, OthersCanAskForCertainTouches) {
    const auto chip = Touch().OnCellClick(TouchController::SelectType::MOVING_CHIP);
    Tap({0, 0});
    ASSERT_TRUE(chip.IsResolved());
    EXPECT_EQ(chip.Get()->Position(), (Vector2Int{0, 0}));

    // While this move is asked for, the bomb at {1, 0} answers neither a tap nor a swipe, though
    // it would fire otherwise.
    const auto lesson = Touch().OnConcreteCellMove({2, 0}, {2, 1});
    Tap({1, 0});
    Drag({1, 0}, {0, 0});
    EXPECT_EQ(Moves(), 3) << "nothing else is let through";
    // The pair counts in either direction: asked for from {2, 0} to {2, 1}, done from {2, 1}.
    Drag({2, 1}, {2, 0});
    EXPECT_TRUE(lesson.IsResolved());
    EXPECT_EQ(Moves(), 2);

    const auto first = Touch().OnConcreteCellClick({{3, 0}});
    // A new request takes the place of the one before, which is rejected and not left pending.
    const auto second = Touch().OnConcreteCellClick({{0, 0}});
    EXPECT_TRUE(first.IsRejected());
    Tap({3, 0});
    EXPECT_TRUE(second.IsPending());
    Tap({0, 0});
    EXPECT_TRUE(second.IsResolved());

    // The red match has changed the board, so a new one is needed where the same swipe could spend
    // a move.
    Play({.rows = {"YPBG", "RRGY", "B-RB"}, .goals = {{1, 99}}, .moves = 3});
    const auto tap = Touch().OnConcreteCellClick({{2, 0}});
    Drag({2, 0}, {2, 1});
    EXPECT_EQ(Moves(), 3) << "a swipe is no tap";
}

// Cells meet halfway between whole numbers, and the partner follows from the border that is
// crossed first. From {2, 1} to {3, 1.6}, x reaches 2.5 at y = 1.3, before y reaches 1.5 at about
// x = 2.83: the partner is {3, 1}, although the finger ends over {3, 2}. The trembling tap passes
// 1.5 by 0.04 and must still be a tap.
TEST_F(TouchTest, TheFirstCellOnTheWayIsThePartnerHoweverFastTheFinger) {
    struct Case {
        const char* what;
        std::vector<Vector2> way;
        Vector2Int from, to; ///< the same for a tap
    };
    const Case cases[] = {
        {"lifted at once, from a bomb", {{1, 0}, {1.9f, 0.1f}}, {1, 0}, {2, 0}},
        {"two cells on when it is next seen", {{0, 1}, {2.3f, 1.2f}}, {0, 1}, {1, 1}},
        {"aslant, and seen beyond the corner", {{2, 1}, {3, 1.6f}}, {2, 1}, {3, 1}},
        {"and back again", {{2, 1}, {3, 1}, {2, 1}}, {2, 1}, {3, 1}},
        {"around a corner", {{2, 1}, {2.1f, 1.7f}, {3, 2}}, {2, 1}, {2, 2}},
        {"a trembling tap beside the neighbour", {{1.46f, 0}, {1.54f, 0}, {1.44f, 0.04f}}, {1, 0}, {1, 0}},
    };
    for (const Case& one : cases) {
        Play({.rows = {"YPBG", "RYGY", "B-RB"}, .goals = {{1, 99}}, .moves = 3});
        // The event also comes for swaps that make no match, so the cases need no effect on the
        // board. A tap gives no second cell.
        std::vector<std::pair<CellView*, CellView*>> deeds;
        board->OnPlayerActionStartEvent.Add(
            &*board, [&](CellView* from, CellView* to) { deeds.emplace_back(from, to); });
        Flick(one.way);
        ASSERT_EQ(deeds.size(), 1u) << one.what;
        EXPECT_EQ(deeds[0].first->Position(), one.from) << one.what;
        EXPECT_EQ((deeds[0].second ? deeds[0].second : deeds[0].first)->Position(), one.to) << one.what;
    }
}

TEST_F(TouchTest, APressBelongsToItsChip) {
    Play({.rows = {"YPB", "R-G", "BYR"}, .goals = {{1, 99}}, .moves = 3});
    // The press takes hold of the bomb. Once the chip below is gone, the bomb lies at {1, 0} and a
    // pink chip is under the finger; the rest of the gesture may move neither.
    Press({1, 1});
    At({1, 0})->Remove(0); // the bomb falls from under the finger
    Settle();
    Move({2, 1});
    Release();
    Settle();
    EXPECT_EQ(Moves(), 3);
    Press({1, 1});
    At({1, 0})->Remove(0); // and so does what has come after it
    Settle();
    Release();
    Settle();
    EXPECT_EQ(Moves(), 3);
}

TEST_F(TouchTest, ABoardThatMovesUnderTheFingerIsNotTouched) {
    Press({1, 0});
    Game::OnScreenResize.Raise(); // an advert makes it smaller
    Move({2, 0});
    Release();
    Settle();
    // Swapping the bomb with {2, 0} would have spent a move.
    EXPECT_EQ(Moves(), 3);
    EXPECT_TRUE(At({1, 0})->IsCollectOnClick());
}

TEST_F(TouchTest, AQuickPlayersNextMoveWaitsForTheVoidOne) {
    Press({0, 0});
    Move({0, 1}); // void
    Release();
    // The first swap is still out when this press comes. The match needs the red chip back at {0,
    // 1}: without it the row would read BRRY, so the second swap has to wait for the return.
    Press({2, 0});
    Move({2, 1});
    Release();
    Settle();
    EXPECT_EQ(Moves(), 2);
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::RED), 3);
}

/// The hamster climbs when a move has taken nothing below it.
TEST_F(TouchTest, AVoidMoveDoesNotForgetWhatAnotherHasTaken) {
    struct Case {
        const char* what;
        std::optional<Vector2Int> from;
        Vector2Int to;
    };
    for (const Case& then : {Case{"nothing", {}, {}}, Case{"elsewhere", Vector2Int{0, 2}, {0, 3}},
                             Case{"the hamster itself", Vector2Int{2, 2}, {3, 2}}}) {
        Play({.rows = {"GPYBY", "YGhPB", "GYPBG", "RRGRY"},
              .goals = {{1, 99}},
              .signs = {{'h', BoardText::Cell(ChipType::HAMSTER)}}});
        // Three red chips go from the lowest row, so columns 0 to 2 sink by one and the hamster
        // comes from {2, 2} to {2, 1}.
        board->PlayerSwap(Grid().GetCell({2, 0}), Grid().GetCell({3, 0}));
        while (board->SwapController()->IsRunning()) Engine::Frame();
        // Made after the first swap has ended but before the board has settled. Neither of these
        // swaps makes a match; if one wiped out the record of the red chips, the hamster would
        // climb after all.
        if (then.from) board->PlayerSwap(Grid().GetCell(*then.from), Grid().GetCell(then.to));
        Settle();
        EXPECT_EQ(At({2, 1})->Type(), ChipType::HAMSTER) << then.what;
    }
}
