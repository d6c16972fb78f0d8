/*
 * Plays swaps on small boards and compares the settled rows, both headless and frame by frame:
 * lines vanish, void swaps are undone, and new chips may match in turn.
 */
#include "gameplay/BoardTest.h"

class MatchTest : public BothWaysTest {};
PLAYED_BOTH_WAYS(MatchTest);

TEST_P(MatchTest, TakesAndLetsTheRestFall) {
    struct Case {
        const char* what;
        Rows before;
        Vector2Int from, to;
        Rows after;
    };
    // In the first case R goes up from {2, 0} and makes RRR at y 1; when it is gone, GYB drops one
    // row.
    const Case cases[] = {
        {"a row of three", {"GYB", "RRG", "BGR"}, {2, 0}, {2, 1}, {"...", "GYB", "BGG"}},
        {"a column of three", {"RGB", "GRY", "RBY", "PYB"}, {0, 2}, {1, 2}, {".GB", ".GY", ".BY", "PYB"}},
    };
    for (const Case& c : cases) {
        Play({c.before});
        EXPECT_TRUE(Swap(c.from, c.to)) << c.what;
        EXPECT_EQ(Text(), c.after) << c.what;
    }
}

TEST_P(MatchTest, AVoidSwapGoesBack) {
    const Rows rows{"RRG", "GBR", "BYG"};
    Play({rows});
    EXPECT_FALSE(Swap({0, 0}, {1, 0}));
    EXPECT_FALSE(Swap({0, 0}, {1, 1})) << "not neighbours";
    EXPECT_EQ(Text(), rows);
}

TEST_P(MatchTest, NewChipsComeInAndMatchInTurn) {
    Play({.rows = {"GYB", "RRG", "BGR"}, .incoming = {"YYP", "PPY", "BBB"}});
    EXPECT_TRUE(Swap({2, 0}, {2, 1}));
    // The lowest incoming row enters first. BBB fills the gap on top, vanishes, and PPY takes its
    // place.
    EXPECT_EQ(Text(), (Rows{"PPY", "GYB", "BGG"})) << "three blue ones came in and went";
}
