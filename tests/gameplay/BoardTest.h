#pragma once

#include "GameTest.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/board/SwapController.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

using Rows = BoardText::Rows;

/// Plays small boards, headless at once or frame by frame: what comes of a move must be the same.
class BoardTest : public GameTest {
protected:
    static Keep<LevelData> MakeLevel(const BoardText& text) { return text.MakeLevel(); }
    PlayfieldView& Play(Keep<LevelData> level, const LevelStart& start = {});
    PlayfieldView& Play(const BoardText& text) { return Play(MakeLevel(text)); }
    /// Until nothing moves any more.
    void Settle();
    /// As a move of the player; false when it was void.
    bool Swap(Vector2Int from, Vector2Int to);
    void Tap(Vector2Int cell);

    GridView& Grid() const { return *board->Grid(); }
    ChipBaseView* At(Vector2Int cell) const { return Grid().GetChip(cell); }
    Rows Text() const;

    Ref<PlayfieldView> board;
    /// Otherwise a won board stays as it is.
    bool withFinale = false;
};

/// Runs a test in both ways of playing.
class BothWaysTest : public BoardTest, public testing::WithParamInterface<bool> {
protected:
    BothWaysTest() { GamePlayConst::SetTimeScale(GetParam() ? 0.f : 1.f); }
};
#define PLAYED_BOTH_WAYS(Suite)                                                                              \
    INSTANTIATE_TEST_SUITE_P(, Suite, testing::Bool(),                                                       \
                             [](const auto& info) { return info.param ? "headless" : "frame_by_frame"; })
