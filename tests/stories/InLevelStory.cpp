/*
 * Plays single levels as a simulated player and checks what surrounds the board: boosters,
 * lessons, hints, side bars, settings, the loading curtain and the rating dialog. Most tests bring
 * the player to a level, act through Hand, and compare the HUD, the level's stats and the items
 * held and saved. Cells are tapped by turning their position into view coordinates with the main
 * camera, so the board must already be there. Tests wait for a named event where there is one, and
 * let a fixed time pass where something has to stay as it is or to settle.
 */
#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/progress/LocationTutorData.h"
#include "core/Locker.h"
#include "devtools/DebugPanel.h"
#include "devtools/moments/LevelMoment.h"
#include "engine/data/Records.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "foundation/AbstractAnimationController.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/Hints.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/ItemOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "stories/StoryTest.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/RateUsController.h"
#include "ui/hud/level/CookView.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/hud/level/HUDSidePanel.h"
#include "ui/hud/level/InGameHUD.h"
#include "ui/hud/level/IngameContextPanel.h"
#include "ui/windows/level/boosts/BuyBoostWindow.h"

class InLevelStory : public StoryTest {
protected:
    /// One on which all boosters are open.
    static constexpr int LateLevel = 22;

    void Enter(int level) {
        hand.StartAt(level);
        hand.ReachMenu();
        hand.EnterLevel();
    }
    /// Its first step waits for an answer.
    void EnterLesson(int level) {
        hand.StartAt(level);
        hand.ReachMenu();
        // The play button is tapped twice, with a tutorial to follow in between. The level has
        // been reached only when the lesson's screen is seen.
        hand.Tap("BtnPlay");
        hand.FollowTutorial();
        hand.Tap("BtnPlay");
        hand.WaitUntil("the lesson", [] { return Hand::Sees("LevelTutorScreen"); });
        hand.Wait(1);
    }
    static GameStats& Stats() { return *Game::PlayField->Stats(); }
    static bool IsAiming() { return InGameHUD::Current()->IsBoostOpened(); }

    /// The n-th of those whose chip can be moved.
    static void TapCell(int n) {
        // The count goes down only for cells that pass the other checks, as it stands last in the
        // condition. With n = 2 the first two movable chips are passed over and the third is
        // tapped. If there are too few, nothing is tapped.
        for (const auto& cell : Game::PlayField->Grid()->Cells()) {
            if (!cell->Chip() || cell->ChipTop() || !cell->Chip()->MovableByUser() || n-- > 0) continue;
            const Vector2 view(Camera::Main().WorldToView(cell->Owner()->Position()));
            return Hand::TapAt(view);
        }
    }
    /// A chip of the same kind as the first that can be moved, or of another.
    static void TapKind(bool isSame) {
        // Here n counts by the same conditions as TapCell, so it can be handed on as an index;
        // change them together. With chips A, A, B the same kind gives TapCell(1) and another kind
        // TapCell(2). FAIL ends only this helper, and the test that called it goes on.
        const ChipBaseView* first = nullptr;
        int n = 0;
        for (const auto& cell : Game::PlayField->Grid()->Cells()) {
            const ChipBaseView* chip = cell->Chip();
            if (!chip || cell->ChipTop() || !chip->MovableByUser()) continue;
            if (first && (chip->Type() == first->Type()) == isSame) return TapCell(n);
            if (!first) first = chip;
            ++n;
        }
        FAIL() << "no such chip";
    }
};

TEST_F(InLevelStory, TheBoardHangsInThePlaceThatIsBeingRebuilt) {
    Enter(15);
    // The next line takes the first wall found, so the test has to stop here if there is none.
    ASSERT_TRUE(Hand::Sees("Cafe/Wall"));
    EXPECT_EQ(Hand::FindAll("Cafe/Wall").front()->Get<Image>()->GetPicture().Path(), "level/wall_2");
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_FALSE(Hand::Sees("Cafe/Wall"));
}

TEST_F(InLevelStory, TheBarsComeInAtTheFirstLevelAndStay) {
    hand.StartAt(5);
    hand.ReachMenu();
    // Taken in the menu and used to the end: one and the same panel has to live through the level
    // and the return from it.
    const HUDSidePanel& bar = *InGameHUD::Current()->TopPanel;
    EXPECT_FALSE(bar.IsVisible());
    hand.EnterLevel();
    EXPECT_TRUE(bar.IsVisible());
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_TRUE(bar.IsVisible());
}

TEST_F(InLevelStory, NoMoveSlipsInBetweenTwoStepsOfALesson) {
    hand.StartAt(1);
    hand.WaitUntil("the lesson", [] { return Hand::Sees("LevelTutorScreen"); });
    Hand::Wait(0.7);
    hand.TryLessonStep();
    const GridView& grid = *Game::PlayField->Grid();
    const auto placeOf = [&grid](Vector2Int cell) {
        return Vector2(Camera::Main().WorldToView(grid.GetCell(cell)->Owner()->Position()));
    };
    // The chip itself is compared, not its kind, so a swap of two that look alike would show, too.
    // Nothing waits between the lesson's step and the swipe, since the gap between two steps is
    // what is being tested.
    const ChipBaseView* chip = grid.GetChip({0, 0});
    Hand::Swipe(placeOf({0, 0}), placeOf({0, 1}), 0.05);
    EXPECT_EQ(grid.GetChip({0, 0}), chip);
}

TEST_F(InLevelStory, ABoosterIsSpentOnlyWhenItsAimIsTaken) {
    Enter(LateLevel);
    const int had = Count(Item::BOOST_GLOVE), moves = Stats().Moves;
    ASSERT_GT(had, 0);

    // Of all these taps only the last pair may cost anything. With 3 gloves at the start, 3 are
    // left after the aim is taken back and after both false pairs, and 2 after two different chips
    // are chosen.
    hand.Tap("Boost4");
    TapCell(0);
    hand.Tap("Boost4");
    EXPECT_FALSE(IsAiming()) << "a second tap takes it back";

    hand.Tap("Boost4");
    TapCell(0);
    TapCell(0);
    EXPECT_TRUE(IsAiming()) << "the same chip twice is no pair";
    TapKind(true);
    EXPECT_TRUE(IsAiming()) << "nor are two that look the same";
    EXPECT_EQ(Count(Item::BOOST_GLOVE), had);

    TapKind(false);
    // Gives the swap time to finish, so that the lock on input has to be gone as well.
    Engine::RunSeconds(3);
    EXPECT_FALSE(IsAiming() || Game::Locker->IsLocked);
    EXPECT_EQ(Count(Item::BOOST_GLOVE), had - 1);
    EXPECT_EQ(Saved(Item::BOOST_GLOVE), had - 1);
    // A booster is no move: the moves stay as they were, and the glove is noted once among the
    // level's boosts.
    EXPECT_EQ(Stats().Moves, moves);
    EXPECT_EQ(Stats().LevelBoosts, std::vector{static_cast<int>(BoostType::GLOVE)});
}

TEST_F(InLevelStory, ABoosterIsAimedOnlyAtWhatItHits) {
    hand.StartAt(LateLevel);
    const Keep<LevelData> level =
        BoardText{.rows = {"YBYB#.", "BYGY##", "GRGRG#"}, .goals = {LevelGoal{int(ChipType::RED), 40, 0, 0}}}
            .MakeLevel();
    const GridView& grid = *LevelMoment::Of(level).Grid();
    hand.Wait(2);
    const auto tap = [&grid](Vector2Int cell) {
        Hand::TapAt(Vector2(Camera::Main().WorldToView(grid.GetCell(cell)->Owner()->Position())));
    };
    // Column 5 has no letter in any row, so a tap there finds no chip and must leave the booster
    // taken up, with its button marked. The second tap on the button puts it back, so the next
    // round starts with nothing selected.
    for (const char* booster : {"Boost1", "Boost3", "Boost4"}) {
        SCOPED_TRACE(booster);
        hand.Tap(booster);
        tap({5, 2});
        EXPECT_TRUE(IsAiming() && !hand.Sees("GloveSelection"));
        EXPECT_TRUE(hand.Sees(booster + std::string("/SelectedBack")));
        hand.Tap(booster);
        EXPECT_FALSE(hand.Sees(booster + std::string("/SelectedBack")));
    }
    hand.Tap("Boost1");
    // The corner holds a chip whichever way the rows are counted, so here the booster does its
    // work and the aim ends.
    tap({0, 0});
    EXPECT_FALSE(IsAiming() || hand.Sees("Boost1/SelectedBack"));
}

TEST_F(InLevelStory, TheGameMayLoadAnewWhileABoosterIsAtWork) {
    Enter(LateLevel);
    const int had = Saved(Item::BOOST_ROW_REMOVE);
    hand.Tap("Boost2");
    TapCell(0);
    // Long enough for the booster to start and short enough that the reload comes while it is at
    // work. Afterwards exactly one must be gone: neither given back nor taken twice.
    hand.Wait(0.2);
    Game::Reload(false, false);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::BOOST_ROW_REMOVE), had - 1);
}

TEST_F(InLevelStory, ABoosterIsNotAimedFromOneSectionIntoTheNext) {
    constexpr int levelOfTwoSections = 9;
    Enter(levelOfTwoSections);
    const int had = Count(Item::BOOST_CHIP_REMOVE);
    hand.Tap("Boost1");
    // TapNow repeats the tap at once and has to be ignored. Two calls of Tap in a row do take a
    // booster up and put it back, as the test of the shaker's button shows.
    hand.TapNow(*hand.FindAll("Boost1").front());
    ASSERT_TRUE(IsAiming()) << "a doubled tap counts once";
    PlayfieldView& board = *Game::PlayField;
    // Fills each goal of this section by exactly what is left of it, so the section is won without
    // playing it. OnMove then lets the board notice.
    for (const GameGoal* goal : Stats().GetGoalsForGrid(board.CurrentGridIndex()))
        board.CountCollected(goal->ChipType, goal->CountLeft());
    board.OnMove(false); // the last hit of the section, seen at rest
    EXPECT_FALSE(IsAiming());
    // Sections are numbered downwards, so the second of two has the index 0.
    hand.WaitUntil("the next section", [&] { return board.CurrentGridIndex() == 0; });
    EXPECT_EQ(Count(Item::BOOST_CHIP_REMOVE), had);
}

TEST_F(InLevelStory, EveryBoosterThatCanBeWonHasItsButton) {
    Enter(LateLevel);
    const auto& shown = Game::Settings->GameBoosts;
    // Exactly one entry is wanted for each: a booster listed twice would fail just like one left
    // out.
    for (const char* code : {Item::BOOST_CHIP_REMOVE, Item::BOOST_ROW_REMOVE, Item::BOOST_COLUMN_REMOVE,
                             Item::BOOST_GLOVE, Item::BOOST_SHAKER})
        EXPECT_EQ(std::ranges::count(shown, Game::Static->Items->Get(code), &ItemCount::Item), 1) << code;
    // Buttons are numbered from 1 in the order of the list, so with five entries the last one is
    // Boost5.
    EXPECT_TRUE(hand.CanTap("Boost" + std::to_string(shown.size())));
}

TEST_F(InLevelStory, TheShakerIsSetOffByAButton) {
    Enter(LateLevel);
    hand.Give(Item::BOOST_SHAKER, 1);
    const int had = Count(Item::BOOST_SHAKER), shuffles = Stats().ShuffleCount;
    // The spoon is taken up and put back, then the shaker is taken up, put back and taken up
    // again. After these five taps the shaker is the one in hand, and the goals must still be in
    // the foreground.
    for (const char* changesTheirMind : {"Boost1", "Boost1", "Boost5", "Boost5", "Boost5"})
        hand.Tap(changesTheirMind);
    EXPECT_EQ(InGameHUD::Current()->TopPanel->PanelGoal->layer, SortingLayer::Foreground);
    hand.Tap("BoostUseScreen/BtnUse");
    Engine::RunSeconds(4);
    EXPECT_EQ(Stats().ShuffleCount, shuffles + 1);
    EXPECT_EQ(Saved(Item::BOOST_SHAKER), had - 1);
    EXPECT_FALSE(IsAiming() || Game::Locker->IsLocked);
}

TEST_F(InLevelStory, AHintEndsAsSoonAsTheShakerMovesTheBoard) {
    Enter(LateLevel);
    hand.Give(Item::BOOST_SHAKER, 1);
    const auto isHinting = [] { return Game::PlayField->Hints()->Hint() != nullptr; };
    const int shuffles = Stats().ShuffleCount;
    // The hint has to be there before the shaker is used, or its absence at the end would prove
    // nothing.
    hand.WaitUntil("a hint", isHinting);
    hand.Tap("Boost5");
    hand.Tap("BoostUseScreen/BtnUse");
    hand.WaitUntil("the shuffle", [&] { return Stats().ShuffleCount > shuffles; });
    // Checked the moment the shuffle is counted, without a further wait, because hints may come
    // again later.
    EXPECT_FALSE(isHinting());
}

TEST_F(InLevelStory, TheShakerHasALessonInWhichNoMoveIsHintedAt) {
    constexpr int lessonOfTheShaker = 19;
    hand.StartAt(lessonOfTheShaker);
    hand.ReachMenu();
    const int had = Count(Item::BOOST_SHAKER);
    hand.Tap("BtnPlay");
    hand.FollowTutorial();
    hand.Tap("BtnPlay");
    // There may be no board yet while the level loads, so it is checked before it is asked about
    // the lesson.
    hand.WaitUntil("the lesson", [] { return Game::PlayField && Game::PlayField->IsLessonRunning(); });
    // Looks once a second for eight seconds, so that a hint which comes and goes in a lesson has
    // many chances to be noticed.
    for (int second = 0; second < 8; ++second) {
        hand.Wait(1);
        EXPECT_FALSE(Game::PlayField->Hints()->Hint());
    }
    hand.Back();
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0) << "nobody is asked to leave in the middle of a lesson";
    hand.FollowLesson();
    EXPECT_EQ(Stats().LevelBoosts, std::vector{static_cast<int>(BoostType::SHAKER)});
    // The shaker used in the lesson is not taken from the player's own. Hints then have to return,
    // which shows that only the lesson held them back.
    EXPECT_EQ(Saved(Item::BOOST_SHAKER), had);
    hand.WaitUntil("a hint", [] { return Game::PlayField->Hints()->Hint() != nullptr; });
}

TEST_F(InLevelStory, TheShakerOfItsLessonCanBePutBack) {
    constexpr int lessonOfTheShaker = 19;
    EnterLesson(lessonOfTheShaker);
    // Each tap on the button turns the aim around: taken up, put back, taken up again. It has to
    // end taken up, because the use button is tapped next.
    for (const bool isTakenUp : {true, false, true}) {
        hand.Tap("Boost5");
        hand.Wait(1);
        EXPECT_EQ(IsAiming(), isTakenUp);
    }
    hand.Tap("BoostUseScreen/BtnUse");
    hand.WaitUntil("the shaker", [] { return !Stats().LevelBoosts.empty(); });
}

TEST_F(InLevelStory, TheBoosterOfALessonIsFreeAndTheNextIsBought) {
    constexpr int lessonOfTheSpoon = 7;
    hand.StartAt(lessonOfTheSpoon);
    hand.ReachMenu();
    Item* spoon = Game::Static->Items->Get(Item::BOOST_CHIP_REMOVE);
    // Leaves the player without a single spoon, so the one used in the lesson can only be a free
    // one. With none to begin with, nothing is sent.
    if (spoon->UserAmount() > 0) SendAndApply(ItemUseOperation(spoon, spoon->UserAmount()));
    hand.EnterLevel();
    // Entering has already led through the lesson, so its spoon is on the list by now.
    EXPECT_EQ(Stats().LevelBoosts, std::vector{static_cast<int>(BoostType::CHIP_REMOVE)});

    const int coins = Count(Item::MONEY1);
    // With no spoon left, the same button offers to buy one instead of taking aim.
    hand.Tap("Boost1");
    hand.WaitFor<BuyBoostWindow>();
    hand.Tap("BtnBuy");
    Engine::RunSeconds(3);
    EXPECT_GT(Count(Item::BOOST_CHIP_REMOVE), 0);
    EXPECT_LT(Saved(Item::MONEY1), coins);
    // The number on the button must match what is saved, so after buying 3 it has to read "3".
    EXPECT_EQ(hand.TextOf("Boost1/CountContainer"), std::to_string(Saved(Item::BOOST_CHIP_REMOVE)));
}

TEST_F(InLevelStory, ALessonOnABoosterStaysWhileOnlyAHoleInTheBoardIsTapped) {
    constexpr int lessonOfTheSpoon = 7;
    EnterLesson(lessonOfTheSpoon);
    // Takes up the spoon, after which the lesson waits for a chip to be tapped.
    hand.TryLessonStep();
    hand.Wait(1);
    ASSERT_TRUE(IsAiming() && hand.SeesText("Now tap a treat"));
    const auto& cells = Game::PlayField->Grid()->Cells();
    const auto hole = std::ranges::find_if(cells, [](const auto& cell) { return cell->IsEmpty(); });
    // The search may come to the end of the cells, and what it found is used right below.
    ASSERT_TRUE(hole != cells.end());
    Hand::TapAt(Vector2(Camera::Main().WorldToView((*hole)->Owner()->Position())));
    hand.Wait(1);
    EXPECT_TRUE(IsAiming() && hand.SeesText("Now tap a treat"));
    // The lesson must still be open to its proper end after the useless tap.
    hand.FollowLesson();
    EXPECT_EQ(Stats().LevelBoosts, std::vector{static_cast<int>(BoostType::CHIP_REMOVE)});
}

TEST_F(InLevelStory, ALessonMayLetThePlayerGoOnUntilAChipIsHit) {
    constexpr int lessonOfTheMilk = 21;
    hand.StartAt(lessonOfTheMilk);
    hand.ReachMenu();
    // Puts a single step in place of the level's lesson, one that waits until a milk has reached
    // state 1. It has to be set before the level is entered, which is when the lesson begins.
    // isMilkHit looks for the same state on the board.
    Game::Static->Tutors->Get(lessonOfTheMilk)->Tutors = ReadJson<std::vector<LocationTutorData>>(
        R"([{"text":"tutor_21_1","need_wait_chips":[{"chip":"milk","state":1}]}])");
    hand.EnterLevel();
    // Plenty of moves, so that the level does not run out of them before a milk is hit.
    Stats().Moves = 99;
    const auto isMilkHit = [] {
        return std::ranges::any_of(Game::PlayField->Factory()->GetAllChipsByType(0, ChipType::MILK),
                                   [](const ChipBaseView* milk) { return milk->SavedState() == 1; });
    };
    while (!isMilkHit()) {
        // Checked before each move: the lesson may not end early, and if it does, the loop stops
        // here.
        ASSERT_TRUE(Game::PlayField->IsLessonRunning());
        hand.Move();
    }
    hand.Wait(1);
    EXPECT_FALSE(Game::PlayField->IsLessonRunning());
    // Fewer than 99 moves are left, so the moves made during the lesson counted as real ones.
    EXPECT_GT(99, Stats().Moves);
}

TEST_F(InLevelStory, TheCookFeelsWithThePlayer) {
    Enter(LateLevel);
    // The order matters, since each mood follows from the one before: 12 moves fall to 11, to 3
    // and to 0, and then rise to 5, the only gain and the only happy clip. The names must match
    // those of the clips letter by letter.
    const std::pair<int, const char*> moods[] = {{11, "idle"}, {3, "shoked"}, {0, "sad"}, {5, "happy"}};
    Stats().Moves = 12;
    Engine::RunSeconds(2);
    for (const auto& [moves, clip] : moods) {
        Stats().Moves = moves;
        Engine::RunSeconds(0.7);
        EXPECT_EQ(InGameHUD::Current()->Cook->Get<AbstractAnimationController>()->CurrentPlayingAnimation(),
                  clip);
        EXPECT_EQ(hand.TextOf("MovesCount"), std::to_string(moves));
    }
}

TEST_F(InLevelStory, TheSettingsCloseByTheirButtonByAPressElsewhereAndWithTheLevel) {
    Enter(LateLevel);
    const auto* panel = Scene::First<IngameContextPanel>();
    hand.Tap("BottomPanel/BtnSettings");
    // A doubled tap counts once. If it closed the panel again, the music switch below could not be
    // tapped.
    hand.TapNow(*hand.FindAll("BottomPanel/BtnSettings").front());
    Engine::RunSeconds(0.5);
    hand.Tap("TglMusic");
    EXPECT_FALSE(Game::User->Settings->IsMusic);
    EXPECT_TRUE(Game::User->Settings->IsSound);
    hand.Tap("BottomPanel/BtnSettings");
    EXPECT_FALSE(panel->IsShown());

    hand.Tap("BottomPanel/BtnSettings");
    ASSERT_TRUE(panel->IsShown());
    // Near the edge of the screen and away from the panel, so that this counts as a press
    // elsewhere.
    hand.TapAt({0.5f, 0.95f});
    EXPECT_FALSE(panel->IsShown());

    hand.Tap("BottomPanel/BtnSettings");
    ASSERT_TRUE(panel->IsShown());
    DebugPanel::WinLevel();
    // The panel has to be closed as soon as the finale begins, not only when the level is left.
    hand.WaitUntil("the finale", [] { return Game::PlayField->IsSuperBoomActive.Get(); });
    EXPECT_FALSE(panel->IsShown());
}

TEST_F(InLevelStory, TheCurtainWaitsForItsLevelAndGoesWhenThatFails) {
    hand.StartAt(LateLevel);
    HUDLoadingScreen* curtain = Game::HUD->Content->LoadingScreen;
    // Stands for a level that is still loading. The curtain may not finish before it is settled,
    // however long that takes.
    const auto level = Promise<>::Pending();
    const auto shown = curtain->ShowNext(level, nullptr);
    Engine::RunSeconds(5);
    EXPECT_TRUE(shown.IsPending());

    level.Reject();
    Engine::RunSeconds(0.5);
    // A failed level does not make the curtain fail: its own promise is resolved with an empty
    // result, and the curtain is switched off. Were it left pending, whoever waits for it would
    // wait forever.
    ASSERT_TRUE(shown.IsResolved());
    EXPECT_TRUE(shown.Get().empty());
    EXPECT_FALSE(curtain->Owner()->Active());
}

TEST_F(InLevelStory, TheCurtainCoversWhatWasSaidJustBefore) {
    hand.StartAt(LateLevel);
    HUDLoadingScreen* curtain = Game::HUD->Content->LoadingScreen;
    const FloatingText* text = FloatingText::SpawnFloatingText({}, "Opens at level 99");
    curtain->ShowNext(Promise<>::Pending(), nullptr);
    // The canvas with the higher order is drawn on top, so a text that appeared first must still
    // have the lower one.
    EXPECT_LT(text->Owner()->NearestAbove<Canvas>()->order, curtain->Get<Canvas>()->order);
}

TEST_F(InLevelStory, ARatingDialogThatIsReadyLateWaitsForTheNextWin) {
    hand.StartAt(5);
    OutsideServices::All().review = Make<SimulatedReviewPrompt>();
    int dialogs = 0;
    // Answers every question at once and counts only those about a review.
    Simulation::SetPerson([&](const Simulation::Question& question) {
        dialogs += question.kind == "review";
        return Promise<SimulatedAnswer>::Resolved(SimulatedAnswer());
    });
    // The dialog takes 100 seconds to get ready, and the test waits 110 in the next level. It
    // becomes ready there, in the middle of play, and must not show itself.
    Simulation::AlwaysAnswer("review prepare", {.delay = 100});
    Game::RateUsController->SetShowRateUsOnNextWin(true);
    hand.PlayLevel();
    hand.EnterLevel();
    hand.Wait(110);
    EXPECT_EQ(dialogs, 0);
    // Asked for once more before the win, after which the dialog that has been ready since then
    // appears exactly once.
    Game::RateUsController->SetShowRateUsOnNextWin(true);
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_EQ(dialogs, 1);
}

TEST_F(InLevelStory, TheGameEndsWhileTheCookMakesRoomForTheFinale) {
    Enter(LateLevel);
    DebugPanel::WinLevel();
    hand.WaitUntil("the finale", [] { return Game::PlayField->IsSuperBoomActive.Get(); });
    // Quits just after the finale has begun. The win must be saved by then, so the player comes
    // back at level 23 and not at 22.
    hand.Wait(0.1);
    hand.Quit();
    hand.Start();
    EXPECT_EQ(Game::User->Level(), LateLevel + 1);
}

TEST_F(InLevelStory, TheMenuFitsAScreenThatWasTurnedDuringTheLevel) {
    // The level is entered on a wide screen and left on a tall one, so the menu was last laid out
    // for a shape that no longer holds.
    Screen::SetSize(800, 450);
    Enter(LateLevel);
    Screen::SetSize(450, 800);
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_TRUE(hand.CanTap("CardCollectionsButton"));
}
