/*
 * Hits machines that sow, throw or release other chips, and checks where these land and how the
 * goals follow. Most tests lay a board, hit it through Blast, Match or Act, and compare the counts
 * of live, taken and needed chips. Several catch the moment in which a chip is made while others
 * are being taken, because a count read too early or twice would show there. The last part does
 * the same for cats and hamsters, which are taken at the floor and not by a blast.
 */
#include "gameplay/chips/ChipTest.h"

#include "gameplay/board/CellsEfficiencyHelper.h"

class GeneratorTest : public ChipTest {};
PLAYED_BOTH_WAYS(GeneratorTest);

TEST_P(GeneratorTest, TheLastHitSowsAndRaisesTheGoal) {
    struct Case {
        ChipType generator, sown;
        int added;
    };
    // Nothing goes under the toaster, into the hole, or where its layer is taken.
    const Case cases[] = {
        {RICE_BEAR, RICE, 8}, {ICE_CREAM_BUCKET, ICE_CREAM, 4}, {PASTRY_GENERATOR, PASTRY, 5}};
    // The bear covers 2x2 cells, and with those around it reaches 4x3 = 12. Without the hole, the
    // two toasters and the rice already there, 8 are left. The other two reach 3x2 cells here:
    // less one toaster that is 5 for pastry, and less the old rice 4 for ice cream.
    for (const Case& c : cases) {
        Lay({.rows = {"....", "....", "r..t", "tg.#"},
             .goals = {Goal(c.sown, 1)},
             .signs = {{'g', Cell(c.generator, 1)}, {'t', Cell(TOASTER)}, {'r', Cell(RICE, 1)}}});
        Blast({{1, 0}});
        EXPECT_EQ(Needed(c.sown), 1 + c.added) << static_cast<int>(c.sown);
    }
}

TEST_P(GeneratorTest, ABearMakesThinRiceThick) {
    Lay({.rows = {"...", "b.r"}, .signs = {{'b', Cell(RICE_BEAR, 1)}, {'r', Cell(RICE, 1)}}});
    Blast({{0, 0}});
    // All six cells of the board end with rice: five new ones, and the old one, which grows to two
    // layers and is not counted as taken.
    EXPECT_EQ(Live(RICE), 6);
    EXPECT_EQ(Taken(RICE), 0);
    EXPECT_EQ(Grid().GetCell({2, 0})->ChipBottom()->SavedState(), 2);
}

TEST_P(GeneratorTest, AMatchTakesNothingThatItsOwnHitSows) {
    Lay({.rows = {".....", ".....", "..g..", "....."}, .signs = {{'g', Cell(PASTRY_GENERATOR, 1)}}});
    // The chip at {2, 2} touches the machine at {2, 1}, which sows the 3x3 cells around itself.
    // Two cells of the match are among them, and the match must not take the pastry that appears
    // there.
    Match(RED, {{2, 2}, {3, 2}, {4, 2}});
    EXPECT_EQ(Live(PASTRY), 9);
    EXPECT_EQ(Taken(PASTRY), 0);
}

TEST_P(GeneratorTest, ALevelIsNotWonBeforeAllIsSown) {
    // Played without the extra goal of Lay, since that would keep the level open in any case. The
    // ice cream goal begins at 0 and so looks reached until the bucket has sown.
    Play({.rows = {".g.|"},
          .goals = {Goal(ICE_CREAM_BUCKET, 1), Goal(ICE_CREAM, 0)},
          .signs = {{'g', Cell(ICE_CREAM_BUCKET, 1)}}});
    At({1, 0})->Collect(nullptr);
    // The move is counted before anything settles, while the sowing may still be under way.
    board->OnMove(true);
    Settle();
    EXPECT_EQ(Needed(ICE_CREAM), 3);
    EXPECT_FALSE(board->IsFinished());
}

TEST_P(GeneratorTest, AGoalIsToldThatItsMachineIsDoneAlsoWhenNothingWasSown) {
    // Rice already fills the layer that ice cream needs, so nothing is sown and the number of the
    // goal does not change. Its subscribers must hear of the end all the same.
    Lay({.rows = {"g"},
         .goals = {Goal(ICE_CREAM_BUCKET, 1), Goal(ICE_CREAM, 0)},
         .signs = {{'g', Cell(ICE_CREAM_BUCKET, 1, 0, Cell(RICE))}}});
    GameGoal* goal = board->Stats()->GetGoalWithChip(ICE_CREAM, 0);
    // Holds what the goal answered at the latest notice, so a missing last notice leaves it false.
    bool isSeenCompleted = false;
    Subscription view =
        goal->CurrentCount.Subscribe(board, [&](int) { isSeenCompleted = goal->IsCompleted(); });
    Blast({{0, 0}});
    EXPECT_TRUE(isSeenCompleted);
}

TEST_P(GeneratorTest, APauseThatEndsDuringASwapStaysEnded) {
    Lay({.rows = {"gR|"}, .signs = {{'g', Cell(PASTRY_GENERATOR)}}});
    // The first hit starts the pause, and the swap without a match runs on while it ends. The
    // blast afterwards must be felt, or the machine would not be taken.
    At({0, 0})->Collect(nullptr);
    Engine::RunSeconds(0.25);
    EXPECT_FALSE(Swap({0, 0}, {1, 0}));
    EndMove();
    Blast({{0, 0}});
    EXPECT_EQ(Taken(PASTRY_GENERATOR), 1);
}

TEST_P(GeneratorTest, WhatLiesInOtherSectionsServesNoGoalOfThisOne) {
    // The three rice of this grid are as many as the goal asks for. If they were counted for the
    // other section, its generator would have nothing to throw.
    const auto level = MakeLevel(
        {.rows = {"rrr|"}, .goals = {{static_cast<int>(RICE), 3, 0, 1}}, .signs = {{'r', Cell(RICE)}}});
    level->Grid.push_back(
        MakeLevel({.rows = {"gRG|"}, .signs = {{'g', Cell(RICE_GENERATOR)}}})->Grid.front());
    level->ParseGridListToRaw();
    Play(level);
    Blast({{0, 0}}, 3);
    EXPECT_GT(board->Factory()->GetChipsCount(1, RICE), 0);
}

TEST_P(GeneratorTest, MachinesThrowNoMoreThanTheGoalNeeds) {
    for (const auto& [machine, made] : {std::pair(RICE_GENERATOR, RICE), std::pair(PINK_GENERATOR, PINK)}) {
        Lay({.rows = {"gR#G#B#Y|"}, .goals = {Goal(made, 4)}, .signs = {{'g', Cell(machine)}}});
        // Each third hit throws. The third gives 3, the sixth only the 1 that the goal of 4 still
        // lacks, and the seventh finds the machine closed with its state back at 3.
        Blast({{0, 0}}, 2);
        EXPECT_EQ(Live(made), 0);
        Blast({{0, 0}});
        EXPECT_EQ(Live(made), 3);
        Blast({{0, 0}}, 4);
        EXPECT_EQ(Live(made), 4);
        EXPECT_EQ(State({0, 0}), 3) << "closed, it feels nothing";
        EXPECT_EQ(At({0, 0})->EffectiveState(), -1);
        // Pinks replace the four coloured chips, which count as taken; rice leaves them where they
        // are.
        EXPECT_EQ(Taken(RED) + Taken(GREEN) + Taken(BLUE) + Taken(YELLOW), made == PINK ? 4 : 0);
    }
}

TEST_P(GeneratorTest, WhatAMatchSetsOffIsNotTakenByIt) {
    Lay({.rows = {"g##B", "RRBR|"}, .goals = {Goal(RICE, 4)}, .signs = {{'g', Cell(RICE_GENERATOR)}}});
    Blast({{0, 1}}, 2);
    // The swap makes three reds in the bottom row, and the one under the generator gives it the
    // third hit. Three rice with two layers each make 6; a match that also hit them would leave
    // fewer.
    ASSERT_TRUE(Swap({2, 0}, {3, 0}));
    int layers = 0;
    for (const ChipBaseView* rice : board->Factory()->GetAllChipsByType(0, RICE))
        layers += rice->SavedState();
    EXPECT_EQ(layers, 6);
}

TEST_P(GeneratorTest, RiceThatIsTakenJustThenClosesNoGenerator) {
    Lay({.rows = {"rg"},
         .goals = {Goal(RICE, 2)},
         .signs = {{'r', Cell(RICE, 1)}, {'g', Cell(RICE_GENERATOR)}}});
    // The rice is taken in the same blast that hits the generator. Counted both as lying and as
    // taken it would make 2, meet the goal and close the machine, whose state would then stay at
    // 3.
    Blast({{0, 0}, {1, 0}});
    EXPECT_EQ(State({1, 0}), 2);
}

TEST_P(GeneratorTest, PinksTakenBesideTheirGeneratorAreNotMadeAgain) {
    for (const int needed : {3, 4}) {
        Lay({.rows = {"gpRpBpRB"},
             .goals = {Goal(PINK, needed)},
             .signs = {{'g', Cell(PINK_GENERATOR)}, {'p', Cell(PINK)}}});
        Blast({{0, 0}}, 2);
        const auto match = Combination::Of(CombinationType::MATCH3);
        // The pink at 1 is beside the generator and gives it the third hit while all three are
        // being taken. A goal of 3 then needs no more, a goal of 4 exactly one.
        for (const int x : {1, 3, 5}) At({x, 0})->Collect(match);
        EndMove();
        EXPECT_EQ(State({0, 0}), 3) << needed;
        EXPECT_EQ(Live(PINK), needed - 3);
    }
}

// --- Pets ---

TEST_P(GeneratorTest, EveryBoxGivesThreeCats) {
    Lay({.rows = {"..RG", "x.ii"}, .signs = {{'x', Cell(CAT_BOX)}, {'i', Cell(ICE)}}});
    // The fifth blast opens the box. Only the red and the green chip give up their places, so the
    // third cat is counted at once.
    Blast({{0, 0}}, 5);
    EXPECT_EQ(Live(CAT), 2);
    EXPECT_EQ(Taken(CAT), 1) << "the one without a place";
    EXPECT_EQ(Taken(RED) + Taken(GREEN), 2);
    Blast({{2, 1}, {3, 1}});
    EXPECT_EQ(Live(CAT), 2) << "no blast hurts a cat";
    // With the ice gone the two cats come down to the floor and are taken.
    Blast({{2, 0}, {3, 0}});
    EXPECT_EQ(Taken(CAT), 3);
}

TEST_P(GeneratorTest, CatsLandOnABeltButNotAmongPlates) {
    Lay({.rows = {"..bp", "x.ii"},
         .signs = {{'x', Cell(CAT_BOX)},
                   {'b', Cell(RED, 0, 0, Cell(SUSHI_CONVEYOR, 1))},
                   {'p', Cell(RED, 0, 0, Cell(PLATE_SHELF, 1))},
                   {'i', Cell(ICE)}}});
    Blast({{0, 0}}, 5);
    EXPECT_EQ(Kind({2, 1}), CAT);
    EXPECT_EQ(Kind({3, 1}), RED);
}

TEST_P(GeneratorTest, AHamsterClimbsUnlessSomethingBelowItWasTaken) {
    struct Case {
        Rows rows;
        Vector2Int hit;
        int row;
    };
    // The hamster starts in rows 1, 2, 1 and 1. It climbs only in the first case: in the second
    // the ice below it is hit, in the third a cookie is above it, and in the fourth a hole.
    const Case cases[] = {
        {{"R.", "h.", "c|"}, {1, 1}, 2},
        {{"R.", "h.", "c.", "i|"}, {0, 0}, 2},
        {{"c.", "h.", "c|"}, {1, 1}, 1},
        {{"#.", "h.", "c|"}, {1, 1}, 1},
    };
    for (const Case& c : cases) {
        Lay({.rows = c.rows, .signs = {{'h', Cell(HAMSTER)}, {'c', Cell(COOKIE)}, {'i', Cell(ICE)}}});
        Act({c.hit});
        EXPECT_EQ(Kind({0, c.row}), HAMSTER) << &c - cases;
    }
}

TEST_P(GeneratorTest, AHamsterSwappedOntoTheFloorIsCaught) {
    Lay({.rows = {"hRR", "RGB"}, .signs = {{'h', Cell(HAMSTER)}}});
    // The red chip goes up and completes the top row, so the swap is valid and leaves the hamster
    // on the floor.
    EXPECT_TRUE(Swap({0, 1}, {0, 0}));
    EXPECT_EQ(Taken(HAMSTER), 1);
}

TEST_P(GeneratorTest, WhatLiesUnderAPetIsWorthAHitAlsoWhileItFalls) {
    Lay({.rows = {"h", ".", ".", "R"}, .signs = {{'h', Cell(HAMSTER)}}});
    // Starts the fall without settling, so the loop looks at the frames in between.
    Grid().CheckAllEmpty();
    for (int frame = 0; frame < 30; ++frame) {
        EXPECT_EQ(Grid().EfficiencyHelper().GetCellsEffectivity().front(), 1) << "frame " << frame;
        Engine::Frame();
    }
}
