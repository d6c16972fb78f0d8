/*
 * Plays levels of several sections, where the board moves on to the next grid once the goal of the
 * present one is met. The tests check which chips come along and in what order, that the board
 * ends in its right place despite a shake and a resize, and how soon a hamster is counted. They
 * run both ways, so the timing must also hold when headless play takes no time.
 */
#include "gameplay/BoardTest.h"

#include "engine/device/Screen.h"
#include "engine/time/Clock.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/show/ShakeEffect.h"

class SectionsTest : public BothWaysTest {
protected:
    /// The lower section's three upper rows wait for chips.
    static Keep<LevelData> TwoSections() {
        auto level = MakeLevel({.rows = {"...", "...", "#*.", "PYG", "GPY"},
                                .incoming = {"BBB"},
                                .goals = {{1, 1, 0, 1}, {5, 99}}});
        const auto upper = MakeLevel({.rows = {"GYR", "RRB", "YGR", "*YG"}, .incoming = {"YPY", "GGP"}});
        // Only free cells without an item are marked as waiting: the hole and the bomb at y 2 stay
        // as they are.
        for (int x = 0; x < 3; ++x)
            for (int y = 2; y < 5; ++y)
                if (const auto cell = level->GetCell(x, y, 0); cell && !cell->ItemId())
                    cell->SetParam(CellData::CHIP_ID, static_cast<int>(ChipType::NO_CHIP));
        // Sections are played from the last to the first, so the upper one is appended and gets
        // index 1. The raw grid is then built and parsed again to include it.
        level->Grid.push_back(upper->Grid.front());
        level->ParseGridListToRaw();
        level->ParseRawGrid();
        return level;
    }
};
PLAYED_BOTH_WAYS(SectionsTest);

TEST_P(SectionsTest, WhatIsLeftComesAlong) {
    Play(TwoSections());
    EXPECT_EQ(board->CurrentGridIndex(), 1);
    board->CountCollected(ChipType::BLUE, 1);
    board->OnMove(false);
    Settle();
    // Column 2 shows the order: G, R and B stood at y 0, 1 and 2 above and now fill y 2, 3 and 4
    // here.
    EXPECT_EQ(board->CurrentGridIndex(), 0);
    // Free cells are filled from below, with the lowest chips first.
    EXPECT_EQ(Text(), (Rows{"YGB", "*YR", "#*G", "PYG", "GPY"}));
    // What found no cell waits above this section, and behind it what had waited above the other.
    std::string arrivals;
    for (int i = 0; i < 4; ++i) {
        At({0, 4})->Remove(0);
        Settle();
        arrivals += Text().front().front();
    }
    // Column 0 had R and G left over from the upper section. G and Y follow from its incoming
    // rows, GGP before YPY.
    EXPECT_EQ(arrivals, "RGGY");
    EXPECT_FALSE(board->IsFinished());
}

TEST_P(SectionsTest, TheBoardComesToItsPlaceAlthoughTheScreenChangesOnTheWay) {
    Play(TwoSections());
    board->CountCollected(ChipType::BLUE, 1);
    board->OnMove(false);
    // Waits for the change of section, 300 frames at most; the frames after it put the shake and
    // the resize in the middle of the way.
    for (int frames = 0; board->CurrentGridIndex() == 1 && frames < 300; ++frames) Engine::Frame();
    Engine::RunFrames(30);
    ShakeEffect::Run(Grid().Owner(), 50, 0.5f, 6);
    Engine::RunFrames(5);
    Screen::SetSize(1280, 720);
    Game::OnScreenResize.Raise();
    Settle();
    const Vector3 place = board->Owner()->LocalPosition();
    // Works out the place afresh for the same screen, so a board that had settled anywhere else
    // would jump.
    board->OnScreenResize();
    EXPECT_EQ(board->Owner()->LocalPosition(), place);
}

TEST_P(SectionsTest, AHamsterIsSoonerOnItsPlateThanAtTheGoalsAboveTheBoard) {
    const BoardText text{.rows = {"hRB"},
                         .goals = {{static_cast<int>(ChipType::HAMSTER), 9}},
                         .signs = {{'h', BoardText::Cell(ChipType::HAMSTER)}}};
    for (const auto& [sections, seconds] : {std::pair(1, 1.05f), std::pair(2, 0.8f)}) {
        const auto level = MakeLevel(text);
        level->Grid.resize(sections, level->Grid.front());
        level->ParseGridListToRaw();
        level->ParseRawGrid();
        Play(level);
        // Raised by hand, as if the hamster had just arrived in its cell; no real fall blurs the
        // time measured.
        At({0, 0})->MoveController()->OnMoved.Raise({});
        float passed = 0;
        for (; board->Stats()->GetChipCollectedCount(ChipType::HAMSTER) == 0 && passed < 2;
             passed += Clock::DeltaTime())
            Engine::Frame();
        // Headless play must count the hamster before the first frame, so passed stays 0.
        // Otherwise one section allows about 1.05 seconds and two about 0.8.
        EXPECT_NEAR(passed, GetParam() ? 0 : seconds, 0.05f);
    }
}
