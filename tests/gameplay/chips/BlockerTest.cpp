/*
 * Plays prepared boards to check how blockers, the chocolate bear and honey take hits, fall and
 * leave. The tests place special chips with Play, cause hits by a swap, a tap or a direct call,
 * let the board settle and compare hit points, the board as text or the collected counts.
 * HoneyTest builds on BlockerTest and adds helpers for covered chips. A chip may lie between a
 * bottom and a top layer, and the honey tests turn on which of these a hit reaches.
 */
#include "gameplay/BoardTest.h"

#include "gameplay/chips/ChipChocolateBear.h"
#include "gameplay/chips/ChipHoneyView.h"
#include "gameplay/chips/ChipWithStateView.h"

class BlockerTest : public BothWaysTest {
protected:
    /// Of the chip in this cell; 1 for one that is gone at its first hit, 0 when nothing is left.
    int HitPoints(Vector2Int cell) const {
        ChipBaseView* chip = At(cell);
        // A coloured chip counts as nothing left, since one from above may have fallen into the
        // cell of a blocker that is gone.
        if (!chip || ChipTypeUtils::IsColor(chip->Type())) return 0;
        const auto* withState = As<ChipWithStateView>(chip);
        return withState ? withState->CurrentState() : 1;
    }
};
PLAYED_BOTH_WAYS(BlockerTest);

TEST_P(BlockerTest, FeelsTheHitsThatItShould) {
    struct Case {
        ChipType kind;
        int state;
        int afterMatch; ///< of three red ones beside it
        int afterBomb;
    };
    // The blocker at {0, 0} lies under the left end of the red match, so it is beside the match
    // and not in it. A coloured cookie feels a match of its own colour: COOKIE_RED goes from 2 to
    // 1 and COOKIE_BLUE stays at 2, while a bomb takes one from both. The avocado ends at 2 from
    // state 0 as well as from 7.
    const Case cases[] = {
        {ChipType::COOKIE, 3, 2, 2},
        {ChipType::COOKIE, 1, 0, 0},
        {ChipType::COOKIE_RED, 2, 1, 1},
        {ChipType::COOKIE_BLUE, 2, 2, 1},
        {ChipType::AVOCADO, 0, 2, 2},
        {ChipType::AVOCADO, 7, 2, 2},
        {ChipType::ICE, 2, 2, 1},
        {ChipType::MILK, 0, 1, 1},
        {ChipType::NUT, 0, 2, 1},
        {ChipType::EGG, 0, 0, 0},
        {ChipType::MUFFIN_MONSTER, 0, 1, 0},
    };
    for (const Case& c : cases) {
        const CellData blocker{static_cast<int>(c.kind), c.state};
        Play({.rows = {"PYGB", "RRGY", "..RB"}, .cells = {{{0, 0}, blocker}}});
        EXPECT_TRUE(Swap({2, 0}, {2, 1}));
        EXPECT_EQ(HitPoints({0, 0}), c.afterMatch) << static_cast<int>(c.kind) << " beside a match";
        // The column bomb stands right over the blocker, so its blast passes through {0, 0}.
        Play({.rows = {"PYGB", "|RGY", "..RB"}, .cells = {{{0, 0}, blocker}}});
        Tap({0, 1});
        EXPECT_EQ(HitPoints({0, 0}), c.afterBomb) << static_cast<int>(c.kind) << " under a bomb";
    }
}

TEST_P(BlockerTest, ANutOpensAfterACrack) {
    Play({.rows = {"PYGB", "|RGY", "..RB"}, .cells = {{{0, 0}, {static_cast<int>(ChipType::NUT)}}}});
    Tap({0, 1});
    // A match beside a whole nut does nothing, as the table above shows, but it opens one that the
    // bomb has cracked. The nut is told of the match directly, so no row has to be built.
    At({0, 0})->OnCollectNear(At({2, 0}), Combination::Of(CombinationType::MATCH3));
    Settle();
    EXPECT_EQ(HitPoints({0, 0}), 0);
}

TEST_P(BlockerTest, ColoursSlideUnderABlockedColumn) {
    Play({.rows = {"B.", "R.", "YG"}, .cells = {{{1, 2}, {static_cast<int>(ChipType::COOKIE), 1}}}});
    // The cookie at {1, 2} does not fall, so {1, 1} can be filled only from the side: blue slides
    // down from {0, 2}, while red stays on the yellow chip.
    At({0, 2})->MoveController()->CheckMove(true);
    At({0, 1})->MoveController()->CheckMove(true);
    Settle();
    EXPECT_EQ(Text(), (Rows{".?", "RB", "YG"}));
}

TEST_P(BlockerTest, ABearWaitsUntilItStandsBelow) {
    Play({.rows = {"..G", "..B", "YPR", "RYB"},
          .cells = {{{0, 2}, {static_cast<int>(ChipType::CHOCOLATE_BEAR)}}},
          .goals = {{70, 1}}});
    auto* bear = As<ChipChocolateBear>(At({0, 2}));
    ASSERT_TRUE(bear);
    // The bear is set at {0, 2} and fills two by two cells, so all four lead to the same chip.
    EXPECT_EQ(At({1, 3}), bear);
    const auto blast = Combination::Of(CombinationType::BOMB_SINGLE);
    for (const Vector2Int cell : {Vector2Int{0, 2}, {1, 2}, {0, 3}, {1, 3}})
        Grid().GetCell(cell)->Collect(blast);
    EXPECT_EQ(bear->CurrentState(), 4) << "one blast counts once";
    // Each pass makes a new Combination, so these hits count one by one, and five are more than
    // the four points left.
    for (int i = 0; i < 5; ++i)
        Grid().GetCell({0, 2})->Collect(Combination::Of(CombinationType::BOMB_SINGLE));
    Settle();
    ASSERT_TRUE(At({0, 2})) << "no hit point left, but it has not come down";
    // Clears the two rows under the bear. It comes down to the lowest row and, with no point left,
    // is collected there.
    for (const Vector2Int cell : {Vector2Int{0, 0}, {0, 1}, {1, 0}, {1, 1}}) At(cell)->Remove(0);
    Settle();
    EXPECT_EQ(Text(), (Rows{"..G", "..B", "..R", "..B"}));
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::CHOCOLATE_BEAR), 1);
}

TEST_P(BlockerTest, NothingStopsABearOverAHole) {
    // The bear stands in rows 4 and 5 over two rows of holes and has to end in rows 0 and 1. It
    // has taken no hit, so it stays there and is not collected.
    Play({.rows = {"..R", "b.Y", "##G", "##B", "..R", "..Y"},
          .goals = {{70, 1}},
          .signs = {{'b', BoardText::Cell(ChipType::CHOCOLATE_BEAR)}}});
    // No move starts the fall here, so the search for empty cells is called by hand.
    Grid().CheckAllEmpty();
    Settle();
    ASSERT_TRUE(As<ChipChocolateBear>(At({0, 0})));
    EXPECT_EQ(At({0, 0}), At({1, 1}));
}

// --- Honey ---

class HoneyTest : public BlockerTest {
protected:
    // The chip lies on HONEY_BOTTOM in either case; covered adds HONEY_TOP over it.
    static CellData Under(ChipType kind, bool covered) {
        const int top = covered ? static_cast<int>(ChipType::HONEY_TOP) : 0;
        return {static_cast<int>(kind), 0, 0, static_cast<int>(ChipType::HONEY_BOTTOM), 0, 0, top};
    }
    int Taken(ChipType kind) const { return board->Stats()->GetChipCollectedCount(kind); }
};
PLAYED_BOTH_WAYS(HoneyTest);

TEST_P(HoneyTest, TakesTheHitsOfTheChipUnderIt) {
    Play({.rows = {"PYGB", "RRGR", "PBRB"}, .cells = {{{0, 1}, Under(ChipType::RED, true)}}});
    // The swap makes RRRR. The three open chips are taken, while the one at {0, 1} loses just its
    // honey and stays.
    EXPECT_TRUE(Swap({2, 0}, {2, 1})) << "a covered chip still counts for a match";
    EXPECT_EQ(Taken(ChipType::HONEY_TOP), 1);
    EXPECT_EQ(Taken(ChipType::RED), 3) << "and is hit once, though a line of four is also two of three";
    EXPECT_TRUE(At({0, 1}));
}

TEST_P(HoneyTest, NoBombIsMadeOnAChipThatStays) {
    Play({.rows = {"PYGB", "RR.R", "PBRB"},
          .cells = {{{0, 1}, Under(ChipType::RED, true)},
                    {{1, 1}, Under(ChipType::RED, true)},
                    {{2, 1}, Under(ChipType::RED, true)},
                    {{3, 1}, Under(ChipType::RED, true)}}});
    // The row is looked for directly, without swapped cells. Right after it, before the board
    // settles, each cell must still hold red and no bomb. Settling then takes the bare row in a
    // second round.
    board->CombinationFinder()->CheckForCollect(nullptr, nullptr);
    for (int x = 0; x < 4; ++x)
        EXPECT_EQ(At({x, 1}) ? At({x, 1})->Type() : ChipType::UNDEFINED, ChipType::RED);
    Settle();
    EXPECT_EQ(Taken(ChipType::HONEY_TOP), 4);
    EXPECT_EQ(Taken(ChipType::RED), 4) << "when the honey is gone they go as well";
}

TEST_P(HoneyTest, ABombUnderItGoesOffOncePerHit) {
    Play({.rows = {"PYGBP", "YGBPY", "GB*YG", "BPYGB", "PYGBP"},
          .cells = {{{2, 2}, Under(ChipType::TNT, true)}}});
    const Ref<ChipBaseView> bomb = At({2, 2});
    bomb->Collect(nullptr);
    Settle();
    EXPECT_TRUE(bomb) << "the honey took the hit";
    EXPECT_EQ(Taken(ChipType::HONEY_TOP), 1);
    // The square of five by five covers the whole board: 25 cells less the bomb in the middle are
    // 24.
    EXPECT_EQ(
        Taken(ChipType::BLUE) + Taken(ChipType::GREEN) + Taken(ChipType::PINK) + Taken(ChipType::YELLOW), 24);

    Play({.rows = {"PYGBP", "YGBPY", "GB+YG", "BPYGB", "PYGBP"},
          .cells = {{{2, 2}, Under(ChipType::PROPELLER, true)}}});
    At({2, 2})->Collect(nullptr);
    Settle();
    EXPECT_EQ(Text(), (Rows{"PYGBP", "YGBPY", "GB+YG", "BPYGB", "PYGBP"}))
        << "a propeller that stays hits nobody";
}

TEST_P(HoneyTest, SpreadsAfterActionsThatHitNone) {
    Play({.rows = {"PYGBR", "RRGYB", "PBRBR"},
          .cells = {{{4, 0}, Under(ChipType::RED, false)}},
          .goals = {{72, 9}}});
    // The match takes {0, 1} to {2, 1}, away from the honey under the open chip at {4, 0}. As
    // nothing hit the honey, it must have grown over that chip afterwards.
    EXPECT_TRUE(Swap({2, 0}, {2, 1}));
    EXPECT_TRUE(Grid().GetCell({4, 0})->ChipTop());
}

TEST_P(BlockerTest, APropellerWithNowhereToGoEnds) {
    Play({{"+#"}});
    // The other cell is a hole, so the propeller finds no target, yet its action must come to an
    // end for the board to settle.
    Tap({0, 0});
    EXPECT_EQ(Text(), Rows{".#"});
}
