/*
 * Lays the kinds of chip that the table gives a place, each on a small board of its own, and
 * compares what appears with the row it came from. Two tests use the ChipTest helpers and run in
 * both ways of playing. The other two start the playfield from its template and look at logged
 * errors and at the clip shown. A log recorder has to exist before the board it listens to.
 */
#include "gameplay/chips/ChipTest.h"

#include "core/ChipKinds.h"
#include "engine/anim/Skeleton.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Template.h"

/// What ChipKinds.def says must be true on the board.
using ChipKindsTest = ChipTest;
PLAYED_BOTH_WAYS(ChipKindsTest);

TEST_P(ChipKindsTest, EveryKindCanBeLaidAsItsRowSays) {
    for (const ChipKind& kind : ChipKind::All()) {
        SCOPED_TRACE(kind.name);
        if (kind.place.layer == ChipLayer::UNKNOWN) continue;
        EXPECT_TRUE(ChipsFactory::Knows(kind.type)) << "No class of chips says ChipsFactory::Know of it";
        if (kind.place.layer == ChipLayer::HIDDEN_BOTTOM)
            continue; // with nothing over it, it is found at once
        // Made anew for each kind and before the board is laid, so the count holds the messages of
        // this kind alone.
        const auto log = Make<LogRecorder>();
        Lay({.rows = {"....", "....", "x..."}, .signs = {{'x', Cell(kind.type, kind.state, kind.param)}}});
        const ChipBaseView* chip = Grid().GetCell({0, 0})->GetChip(kind.place.layer);
        ASSERT_TRUE(chip);
        EXPECT_EQ(log->Count(LogKind::Warning) + log->Count(LogKind::Error), 0);
        // A width of 0 in the row leaves the size unchecked.
        if (kind.width)
            EXPECT_EQ(Vector2Int(chip->Width(), chip->Height()), Vector2Int(kind.width, kind.height));
    }
}

// Here the hidden kinds are laid too, and one recorder serves for all of them. Only errors fail
// the test, not warnings.
TEST_F(GameTest, EveryKindOfChipCanBeSeen) {
    const auto log = Make<LogRecorder>();
    for (const ChipKind& kind : ChipKind::All()) {
        if (kind.place.layer == ChipLayer::UNKNOWN) continue;
        const BoardText board{.rows = {"....", "....", "x..."},
                              .signs = {{'x', BoardText::Cell(kind.type, kind.state, kind.param)}}};
        auto* playfield = Template("Level/Playfield").Make<PlayfieldView>();
        playfield->StartGame(Make<GameStats>(board.MakeLevel()));
        playfield->Owner()->DestroyNow();
    }
    EXPECT_EQ(log->Count(LogKind::Error), 0);
}

TEST_F(GameTest, ABlockerShowsHowManyHitsItStillTakes) {
    for (const ChipType kind :
         {COOKIE, COOKIE_BLUE, COOKIE_GREEN, COOKIE_RED, COOKIE_YELLOW, COOKIE_PINK, AVOCADO, ICE})
        for (const int hits : {1, 2, 3}) {
            // The state is the number of hits left: 2 must show the clip "st_2".
            const BoardText board{.rows = {"....", "....", "x..."},
                                  .signs = {{'x', BoardText::Cell(kind, hits)}}};
            auto* playfield = Template("Level/Playfield").Make<PlayfieldView>();
            playfield->StartGame(Make<GameStats>(board.MakeLevel()));
            const ChipBaseView* chip = playfield->Grid()->GetChip({0, 0});
            EXPECT_EQ(chip->Owner()->FirstBelowOrInactive<Skeleton>()->Clip(), "st_" + std::to_string(hits))
                << static_cast<int>(kind);
            playfield->Owner()->DestroyNow();
        }
}

/// Most kinds have a usual layer only, and count for their goal from any that hits reach.
TEST_P(ChipKindsTest, AGoalIsReachedInAnyLayer) {
    for (const ChipType kind : {COOKIE, ICE, EGG, MILK, NUT, AVOCADO, MUFFIN_MONSTER, MONEY})
        for (const std::size_t layer : {CellData::CHIP_ID, CellData::BOTTOM_CHIP_ID, CellData::TOP_CHIP_ID}) {
            // In the layer CHIP_ID the kind replaces the red chip; in the other two it shares the
            // cell with it.
            CellData cell{static_cast<int>(RED)};
            cell.SetParam(layer, static_cast<int>(kind));
            Lay({.rows = {"x"}, .signs = {{'x', cell}}});
            Blast({{0, 0}}, 4);
            EXPECT_EQ(Taken(kind), 1) << static_cast<int>(kind) << " at " << layer;
        }
}
