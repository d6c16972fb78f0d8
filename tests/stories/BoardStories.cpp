/*
 * Plays whole levels through a simulated player and checks what the board shows and what it
 * counts. The tests start the game at a chosen level, then either enter that level, start a
 * prepared moment by name or lay out a small board from text. Input goes through the hand,
 * straight to the board or through the pointer, and game time has to run on before the outcome can
 * be read. Several tests compare the moves left before and after, since a tap that goes astray
 * shows up as a spent move.
 */
#include "stories/StoryTest.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "devtools/hand/Finger.h"
#include "devtools/moments/LevelMoment.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Pointer.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipPropellerView.h"
#include "gameplay/chips/ChipTNTBombView.h"
#include "gameplay/chips/machines/ChipCashboxView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/ChipBaseLook.h"
#include "gameplay/show/ParticlesView.h"
#include "ui/windows/level/lose/LeaveLevelWindow.h"

using BoardStory = StoryTest;

TEST_F(BoardStory, EachSwipeCostsOneMoveAndItsEffectsClearThemselvesAway) {
    hand.Start();
    hand.EnterLevel();
    const Keep<GameStats> stats = Game::PlayField->Stats();
    for (int i = 0; i < 3; ++i) {
        const int moves = stats->Moves;
        hand.Move();
        ASSERT_EQ(stats->Moves, moves - 1);
    }
    // The views of the last swipe still play when the loop ends, so the check for leftovers has to
    // wait for them.
    hand.Wait(3);
    EXPECT_TRUE(Scene::All<ParticlesView>().empty());
}

/// The row of five becomes a ball, for which the two below it are too many.
TEST_F(BoardStory, ChipsThatABiggerMatchLeavesOverBurstLikeOthers) {
    hand.StartAt(5);
    // In the middle column the second row holds a G, the third an R and the last two a G each.
    // Bringing the upper G down completes GGGGG in the third row and leaves the two G below it
    // over.
    const Keep<LevelData> level =
        BoardText{.rows = {"YBYBY", "BYGYB", "GGRGG", "RYGYR", "BRGRB"}, .incoming = {"YPYPY"}}.MakeLevel();
    // The swap matches G chips, so a goal of RED stays open and the level cannot be won during the
    // check.
    level->Goals = {LevelGoal{static_cast<int>(ChipType::RED), 40, 0, 0}};
    PlayfieldView& playfield = LevelMoment::Of(level);
    hand.Wait(LevelMoment::StartSeconds);
    const GridView& grid = *playfield.Grid();
    playfield.PlayerSwap(grid.GetCell({2, 3}), grid.GetCell({2, 2}));
    hand.WaitUntil("a burst", [] { return !Scene::All<ParticlesView>().empty(); });
    // Two bursts belong to the two leftover chips. The five in the row add none, because they
    // merge into the ball.
    EXPECT_EQ(Scene::All<ParticlesView>().size(), 2u);
}

TEST_F(BoardStory, ACashboxSaysFromTheFirstWhatItHolds) {
    hand.StartAt(45);
    hand.ReachMenu();
    hand.EnterLevel();
    const auto boxes = Scene::All<ChipCashboxView>();
    // Without a box the loop below would check nothing and the test would pass.
    ASSERT_FALSE(boxes.empty());
    for (const ChipCashboxView* box : boxes)
        EXPECT_EQ(box->Owner()->FirstBelow<WorldText>()->text, std::to_string(box->Count()));
}

TEST_F(BoardStory, TheCandyBallsHumEndsWithIt) {
    hand.StartAt(5);
    // At rest the sound object carries two sources, one for music and one for effects. A third one
    // is the hum, so its end is seen when the count falls back to two.
    const auto isHumming = [] {
        constexpr std::size_t musicAndEffects = 2;
        return Game::Sound->Owner()->GetAll<AudioSource>().size() > musicAndEffects;
    };
    for (const char* moment : {"Board/LightBall", "Board/TwoLightBalls"}) {
        Moment::Start(moment);
        hand.WaitUntil("the hum", isHumming);
        hand.WaitUntil("its end", [&] { return !isHumming(); });
    }
}

TEST_F(BoardStory, APropellerGoesUpWithTheBombThatItBrings) {
    hand.StartAt(5);
    Moment::Start("Board/PropellerAndTnt");
    // The merge is over once the joint view exists and the bomb's own view is gone. Waiting for
    // both keeps the next wait from finding the bomb as it was before the merge.
    hand.WaitUntil("both to merge", [] {
        return Scene::First<ChipPropellerWithTNTView>() && !Scene::First<ChipTNTBombView>();
    });
    hand.WaitUntil("the bomb to go off", [] { return Scene::First<ChipTNTBombView>(); });
    const auto* propeller = Scene::First<ChipPropellerWithTNTView>();
    ASSERT_TRUE(propeller);
    // The propeller's object still exists when the bomb goes off, so its mere presence says
    // nothing. What counts is that its visible content is switched off.
    EXPECT_FALSE(propeller->Get<ChipBaseLook>()->Content()->ActiveSelf());
}

/// A mouse tells every pixel on its way, and on some screens one of them lies exactly on the border of two
/// cells.
TEST_F(BoardStory, EveryLineOfTheBoardHearsASwipeThatTellsWholePixels) {
    hand.StartAt(5);
    for (const Vector2Int screen : {Vector2Int{450, 800}, {720, 1280}, {768, 1024}}) {
        // The board of the previous screen size goes at once, so that the new one is laid out for
        // the new size alone.
        if (Game::PlayField) Game::PlayField->Owner()->DestroyNow();
        Screen::SetSize(screen.x, screen.y);
        const BoardText::Rows rows{"RGBYRGBY", "BYRGBYRG"}; // no swap makes a match
        const Keep<LevelData> level =
            BoardText{.rows = {rows[0], rows[1], rows[0], rows[1], rows[0], rows[1], rows[0], rows[1]},
                      .goals = {{static_cast<int>(ChipType::PINK), 40}},
                      .moves = 40}
                .MakeLevel();
        PlayfieldView& board = LevelMoment::Of(level);
        hand.Wait(2);
        std::vector<std::pair<CellView*, CellView*>> deeds;
        board.OnPlayerActionStartEvent.Add(&board, [&](auto... cells) { deeds.emplace_back(cells...); });

        const auto swipe = [&](Vector2Int from, Vector2Int to) {
            const std::pair cells{board.Grid()->GetCell(from), board.Grid()->GetCell(to)};
            const auto pixelOf = [](const CellView* cell) {
                return Finger::WholePixel(Camera::Main().WorldToScreen(cell->Owner()->Position()));
            };
            // The way is measured between rounded pixels. If it is 56 pixels long, the loop below
            // makes 56 moves of one pixel and the last one lands on the target pixel itself.
            const Vector2 way = pixelOf(cells.second) - pixelOf(cells.first);
            const float length = std::round(way.Length());
            deeds.clear();
            Pointer::Press(pixelOf(cells.first));
            for (float pixel = 1; pixel <= length; ++pixel)
                Pointer::Move(pixelOf(cells.first) + way * (pixel / length));
            Pointer::Release();
            hand.Wait(0.1);
            hand.WaitUntil("the chips to lie still", [&] { return board.IsAllActionsComplete(); });
            // The list has to hold exactly this one pair in this order. A swipe that is not heard,
            // is heard twice or starts from a neighbouring cell fails here.
            EXPECT_EQ(deeds, decltype(deeds){cells}) << screen.x << "x" << screen.y << ": from " << from.x
                                                     << ", " << from.y << " to " << to.x << ", " << to.y;
        };
        // Seven steps cover the seven borders between eight cells. With both directions, along one
        // row and one column, that makes 28 swipes for a screen.
        for (int i = 0; i < 7; ++i) {
            swipe({i, 4}, {i + 1, 4});
            swipe({i + 1, 4}, {i, 4});
            swipe({4, i}, {4, i + 1});
            swipe({4, i + 1}, {4, i});
        }
    }
}

/// A bomb under the finger, and what a careless one could spend on it.
class BombUnderFingerStory : public StoryTest {
protected:
    // The + in the middle of the third row is the bomb. Cell {2, 2} is the centre of the five by
    // five board, so it is the same cell from whichever side the rows are counted.
    void Begin() {
        hand.StartAt(5);
        const Keep<LevelData> level =
            BoardText{.rows = {"YBYBY", "BYGYB", "GG+GG", "RYGYR", "BRGRB"}, .incoming = {"YPYPY"}}
                .MakeLevel();
        level->Goals = {LevelGoal{static_cast<int>(ChipType::RED), 40, 0, 0}};
        board = &LevelMoment::Of(level);
        hand.Wait(2);
        bomb = board->Grid()->GetChip({2, 2});
        pixel = Camera::Main().WorldToScreen(bomb->Owner()->Position());
    }
    // The frame lets the board take in the press before anything else happens to it.
    void Press() {
        Pointer::Press(pixel);
        Engine::Frame();
    }
    // The wait gives a bomb that was set off time to disappear and to cost its move, so that the
    // checks afterwards mean something.
    void Release() {
        Pointer::Release();
        hand.Wait(1);
    }

    Ref<PlayfieldView> board;
    Ref<ChipBaseView> bomb;
    Vector2 pixel;
};

TEST_F(BombUnderFingerStory, AHeldBombDoesNotGoOffBehindTheQuestionWhetherToLeave) {
    Begin();
    Press();
    // The question opens while the finger is still down, so the release comes when the window
    // already lies over the board.
    hand.Back();
    hand.WaitFor<LeaveLevelWindow>();
    Release();
    EXPECT_TRUE(bomb);
    EXPECT_EQ(board->Stats()->Moves, 20);
}

TEST_F(BombUnderFingerStory, AHeldBombDoesNotGoOffWhileTheBoardIsLocked) {
    Begin();
    Press();
    // The hold lives until the end of the test, so both the frame and the release fall into the
    // locked time.
    const LockHold lock = Locker::Hold("the next section comes");
    Engine::Frame();
    Release();
    EXPECT_EQ(board->Stats()->Moves, 20);
}

TEST_F(BombUnderFingerStory, TheTapThatClosesTheRollOfSettingsDoesNothingElse) {
    Begin();
    hand.Tap("BtnSettings");
    hand.Wait(1);
    // The first tap may only close the settings. The second one reaches the bomb and takes the
    // moves from 20 to 19, which also proves that the spot could be tapped.
    Press();
    Release();
    EXPECT_TRUE(bomb);
    Press();
    Release();
    EXPECT_EQ(board->Stats()->Moves, 19) << "now it is meant";
}
