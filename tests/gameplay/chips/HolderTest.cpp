/*
 * Checks chips that hold several pieces or cover others: macarons, soda, plates, sushi belts,
 * blinds and what is hidden. The boards are hit through the helpers of ChipTest, and saved states,
 * counts or the text of the board are compared. It matters whether a test uses Blast, Match or
 * Act, because colours and belts go on with an action of the player, while a blast or a match by
 * itself only hits.
 */
#include "gameplay/chips/ChipTest.h"

#include "gameplay/chips/holders/ChipMacaronView.h"

#include <gmock/gmock.h>

class HolderTest : public ChipTest {
protected:
    // The state of the PLATE_SHELF below tells which shelf the plate belongs to: equal numbers
    // make one shelf, even with another plate between them.
    static CellData Plate(int shelf) { return Cell(PLATE, 0, 0, Cell(PLATE_SHELF, shelf)); }
    static CellData Sushi(int pieces) { return Cell(SUSHI, pieces, 0, Cell(SUSHI_CONVEYOR, 1)); }
};
PLAYED_BOTH_WAYS(HolderTest);

TEST_P(HolderTest, MacaronsChangeTheirColourWithEachAction) {
    Lay({.rows = {"....", "....", ".m.."}, .signs = {{'m', Cell(MACARON, 0, 2)}}});
    for (const ChipType color : {BLUE, RED, YELLOW, GREEN, BLUE}) {
        Match(color, {{0, 0}});
        Act();
        // The same colour again, after the action has changed what the macarons want: it must take
        // nothing, so five rounds give 5. The fifth round shows that the colours return to the
        // first after four.
        Match(color, {{0, 0}});
    }
    EXPECT_EQ(Taken(MACARON), 5);
}

TEST_P(HolderTest, OnlyASnapshotBringsBackWhatWasLeft) {
    Lay({.rows = {"........", "........", "m..s.o.."},
         .signs = {{'m', Cell(MACARON, 4)}, {'s', Cell(SODA, 3)}, {'o', Cell(OVEN, 2)}}});
    const auto states = [&] { return std::vector{State({0, 0}), State({3, 0}), State({5, 0})}; };
    const auto whole = states();
    // The level asked for 4, 3 and 2, yet the chips begin whole. Only a level made from progress
    // brings worn states back.
    EXPECT_THAT(whole, testing::ElementsAre(9, 255, 5));
    Blast({{0, 0}, {3, 0}, {5, 0}}, 3);
    const auto worn = states();
    for (std::size_t i = 0; i < worn.size(); ++i) EXPECT_LT(worn[i], whole[i]);
    Play(board->CreateNewLevelDataFromProgress());
    EXPECT_EQ(states(), worn);
}

TEST_P(HolderTest, AnEmptySodaCrateHitsTheWholeSection) {
    Lay({.rows = {"c..c", ".s.c"}, .signs = {{'s', Cell(SODA, 0, 0, Cell(RICE))}, {'c', Cell(ICE, 2)}}});
    // Pink takes no bottle, so the crate still needs eight blasts. After seven the ice keeps both
    // its layers; the eighth takes one from each of the three, and the rice under the crate.
    Match(PINK, {{0, 0}});
    Blast({{1, 0}}, 7);
    EXPECT_EQ(State({3, 1}), 2);
    Blast({{1, 0}});
    EXPECT_EQ(State({0, 1}) + State({3, 0}) + State({3, 1}), 3);
    EXPECT_EQ(Taken(RICE), 1);
}

TEST_P(HolderTest, AShelfGoesWhenAllItsPlatesAreCounted) {
    Lay({.rows = {"R...", "aaba"}, .signs = {{'a', Plate(1)}, {'b', Plate(2)}}});
    // The second blast finds both plates already counted and adds nothing.
    Blast({{0, 0}, {1, 0}}, 2);
    EXPECT_EQ(Taken(PLATE), 2);
    EXPECT_EQ(Text(), (Rows{"R...", "????"})) << "counted plates keep their cells";
    // This hits the last plate of shelf 1. Its three cells become free together and are counted
    // one by one, while the plate of shelf 2 stays.
    Match(BLUE, {{3, 1}});
    EXPECT_EQ(Text(), (Rows{"....", "R.?."}));
    EXPECT_EQ(Taken(PLATE_SHELF), 3);
}

TEST_P(HolderTest, ABeltMovesItsPlatesOnceForEachAction) {
    struct Case {
        Rows rows;
        Vector2Int to; ///< where the plate "1" is after one action
    };
    // A ring turns clockwise, and on a straight belt the last plate comes back to the start. A
    // gap, a branch or a single cell keeps the belt still.
    const Case cases[] = {
        {{"222", "2.2", "122"}, {0, 1}},
        {{"122", "2.2", "222"}, {1, 2}},
        {{"212"}, {2, 0}},
        {{"221"}, {0, 0}},
        {{"12"}, {1, 0}},
        {{"1e2"}, {0, 0}},        // a plate is missing
        {{".2.", "122"}, {0, 0}}, // a branch
        {{"1"}, {0, 0}},
    };
    for (const Case& c : cases) {
        Lay({.rows = c.rows, .signs = {{'1', Sushi(1)}, {'2', Sushi(2)}, {'e', Cell(SUSHI_CONVEYOR, 1)}}});
        Act();
        EXPECT_EQ(State(c.to), 1) << c.rows.front();
        // The chip must also know its new place, not just the cell its new chip.
        EXPECT_EQ(At(c.to)->Position(), c.to);
    }
}

TEST_P(HolderTest, EmptyPlatesRideOnUntilTheLastSushiIsEaten) {
    Lay({.rows = {"12"}, .signs = {{'1', Sushi(1)}, {'2', Sushi(2)}}});
    // The second hit on the plate with one piece finds it empty and is lost. The hits come first
    // and then the belt moves, so the empty plate ends at {1, 0}.
    Act({{0, 0}, {0, 0}, {1, 0}});
    EXPECT_EQ(Taken(SUSHI), 1);
    EXPECT_EQ(State({1, 0}), 0);
    Act({{0, 0}});
    EXPECT_EQ(Taken(SUSHI), 2);
    EXPECT_EQ(Live(SUSHI) + Live(SUSHI_CONVEYOR), 0);
}

// --- Covers ---

TEST_P(HolderTest, BlindsShieldTheirCellsAndAreFedFromTheTop) {
    const auto blinds = [](int count) {
        return Cell(BLINDS_RED, PackedState::Of({2, 1}, count), 0, Cell(COOKIE));
    };
    Lay({.rows = {"a..", "b.."}, .signs = {{'a', blinds(2)}, {'b', blinds(3)}}});
    Blast({{0, 0}, {0, 1}});
    Match(BLUE, {{2, 0}});
    EXPECT_EQ(Taken(COOKIE), 0);
    // The upper blinds need 2 and are fed first. The third red goes to the lower ones, which fall
    // from 3 to 2.
    for (int i = 0; i < 3; ++i) Match(RED, {{2, 0}});
    EXPECT_FALSE(Grid().GetCell({1, 1})->ChipTop());
    EXPECT_EQ(Grid().GetCell({1, 0})->ChipTop()->EffectiveState(), 2);
}

TEST_P(HolderTest, AChipThatHoneySavesFeedsNoBlinds) {
    Lay({.rows = {"hb"},
         .signs = {{'h', Cell(RED, 0, 0, Cell(HONEY_TOP))},
                   {'b', Cell(BLINDS_RED, PackedState::Of({1, 1}, 1))}}});
    // The hit takes the honey and leaves the red chip, so the blinds, which lack just one red, get
    // none.
    At({0, 0})->Collect(nullptr);
    Settle();
    EXPECT_EQ(Live(BLINDS_RED), 1);
}

TEST_P(HolderTest, WhatIsHiddenIsFoundWithTheLastChipOverIt) {
    for (const ChipType last : {RICE, ICE_CREAM, HONEY_BOTTOM}) {
        // The hidden object is two cells wide and lies under both chips, so taking the rice alone
        // must not reveal it.
        Lay({.rows = {"hl"},
             .goals = {Goal(HIDDEN_OBJECT, 1)},
             .signs = {{'h', Cell(RICE, 1, 0, Cell(HIDDEN_OBJECT, PackedState::Of({2, 1})))},
                       {'l', Cell(last, 1)}}});
        Match(RED, {{0, 0}});
        EXPECT_EQ(Taken(RICE), 1);
        EXPECT_EQ(Taken(HIDDEN_OBJECT), 0);
        Blast({{1, 0}});
        EXPECT_EQ(Taken(HIDDEN_OBJECT), 1) << static_cast<int>(last);
    }
}
