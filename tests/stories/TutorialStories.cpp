/*
 * Plays the tutorials of the menu and its windows, both to their end and through what can break
 * into them: messages, reloads, another saved game, a level, an exception. A tutorial is made due
 * by setting its key in the settings to 0, mostly followed by a reload, so that the game comes
 * upon it while entering. The tests then wait for a step, act as the player and ask Seen whether
 * the tutorial counts as done. IsAtRest and the lock of the tab bar show whether it has left
 * anything behind. The parameterised tests take their tutorials from the table near the end.
 */
#include "stories/StoryTest.h"

#include "config/Settings.h"
#include "core/Locker.h"
#include "devtools/DebugPanel.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"
#include "events/passes/GlobalPasses.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "profile/locations/UserLocations.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/SortingOrders.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/menu/MenuButtonSliderItem.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/tutorials/CafePassTutor.h"
#include "ui/hud/tutorials/CollectionsTutor.h"
#include "ui/hud/tutorials/MenuTutors.h"
#include "ui/hud/tutorials/StartWindowTutors.h"
#include "ui/windows/events/pass/PassCafeWindow.h"
#include "ui/windows/level/bonus/BonusInfoWindow.h"
#include "ui/windows/level/boosts/UnlockBoostWindow.h"
#include "ui/windows/level/start/StartLevelWindow.h"
#include "ui/windows/level/win/WinLevelScreen.h"
#include "ui/windows/menu/dialogs/ExitWindow.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"

namespace {
class TutorialStory : public StoryTest {
protected:
    /// A player at this level who hasn't seen that tutorial.
    void StartDueFor(int level, const char* key) {
        hand.StartAt(level);
        Game::User->Settings->Set(key, 0);
        hand.Wait(1);
        Reload(hand);
    }
    // Static and given its player, because the test that cuts tutorials off makes a new Hand for
    // each round instead of using the fixture's.
    static void Reload(Hand& player) {
        Game::Reload(false, false);
        player.WaitUntilEntered();
    }
    // The event has to be running before the reload, as the tutorial is about its pass. Unlike
    // StartDueFor, this returns only when the first step is ready for a tap.
    void StartPassTutorial() {
        hand.StartAt(32);
        GlobalPasses::CurrentCafe()->StartEvent();
        Game::User->Settings->Set(CafePassTutor::KEY, 0);
        hand.Wait(1);
        Reload(hand);
        WaitForStep();
    }
    // The overlay can be up while the game still locks input, so a step counts as ready only when
    // the lock is gone too.
    void WaitForStep() {
        hand.WaitUntil("a step",
                       [] { return Hand::Sees("UniversalTutorScreen") && !Game::Locker->IsLocked; });
    }
    static bool Seen(const std::string& key) { return AbstractSaveTutor::WasTutor(key); }
    static MenuSlider& Tabs() { return *Game::HUD->Content->MenuPanel; }
};

// One row for EachTutorial. Without an opener the tutorial comes up in the menu by itself; with
// one, the test has to tap that button first.
struct Tutorial {
    int level;
    std::string key;
    const char* opener = nullptr; ///< of the window that it waits for
};
class EachTutorial : public TutorialStory, public testing::WithParamInterface<Tutorial> {};

/// Fails with its overlay up, the tab bar locked and a button lifted.
class BrokenTutor : public AbstractSaveTutor {
public:
    BrokenTutor()
        : AbstractSaveTutor("broken") {}

private:
    // Takes hold of everything a tutorial can leave behind, then pauses, so that the caller can
    // see it active before it fails. The LockHold goes when the exception unwinds the coroutine;
    // the tab lock and the lifted button are not undone here.
    Promise<> Run() override {
        LockTabs();
        const LockHold lock = Locker::Hold(ToString());
        NewStep().SetFade(0).Lift(Hand::FindAll("BtnPlay").front());
        co_await Pause(0.5f);
        throw std::runtime_error("no such icon");
    }
};
} // namespace

TEST_F(TutorialStory, ANewcomerIsLedThroughTheFirstPlaceToTheSecond) {
    hand.Start();
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(1.5);
    hand.Tap("BtnContinueBig");

    WaitForStep();
    EXPECT_FALSE(hand.CanTap("BtnPlay"));
    // A swipe must not carry the player to another tab during the step: the tasks button is tapped
    // right after it.
    hand.Swipe({0.9f, 0.6f}, {0.1f, 0.6f});
    hand.Tap("BtnTasksNew");
    hand.WaitFor<TasksNewWindow>();
    WaitForStep();
    // Back must not close the window that the step is about, or BtnBuy couldn't be tapped next.
    hand.Back();
    hand.Tap("BtnBuy");
    hand.ReachMenu();
    EXPECT_TRUE(Seen(FirstQuestTutor::KEY));
    EXPECT_EQ(Game::User->Locations->Current->GetLocationProgressInt(), 1);
    EXPECT_TRUE(IsAtRest());

    // Does what the first place allows: advance it, complete it, or else play a level. The bound
    // of 20 ends the loop if the place never gets finished, and the check of the place's id after
    // it then fails.
    while (Game::User->Locations->Current->Id() == 1 && Game::User->Level() < 20) {
        const UserLocation& place = *Game::User->Locations->Current;
        if (place.CanAdvance()) {
            hand.Tap("BtnTasksNew");
            hand.Tap("BtnUnlock");
        } else if (place.PlayerCanComplete()) {
            hand.Tap("BtnTasksNew");
            hand.Tap("BtnBuy");
        } else {
            hand.PlayLevel();
        }
        hand.Wait(4);
        hand.ReachMenu();
        ASSERT_TRUE(IsAtRest()) << "at level " << Game::User->Level();
    }
    EXPECT_EQ(Game::User->Locations->Current->Id(), 2);
    EXPECT_FALSE(Tabs().ClickLocked());
}

TEST_F(TutorialStory, AWinPresentsTheBoosterThatItUnlocks) {
    hand.StartAt(6);
    hand.ReachMenu();
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(1.5);
    hand.Back();
    // Nothing is tapped to open this window; it has to follow from closing the win screen.
    hand.WaitFor<UnlockBoostWindow>();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(TutorialStory, TheStartWindowExplainsBoostersAndThenTheMouse) {
    StartDueFor(12, MouseBonusTutor::KEY);
    Game::User->Settings->Set(ChoosePowerUpTutor::KEY, 0);
    // StartDueFor has already reloaded with just the first key at 0, so the second one needs a
    // reload of its own. Level 12 is high enough for both, whose rows in the table say 9 and 10.
    Reload(hand);
    hand.ReachMenu(); // they only wait
    hand.Tap("BtnPlay");
    WaitForStep();
    EXPECT_FALSE(hand.CanTap("StartLevelWindow/BtnPlay"));
    hand.Tap("StartBoost1");
    EXPECT_TRUE(Seen(ChoosePowerUpTutor::KEY));
    // The tap that the step asks for is a real one: it ends the tutorial and also selects the
    // booster.
    EXPECT_EQ(hand.WaitFor<StartLevelWindow>()->BoostPanel->SelectedBoosts().size(), 1u);

    WaitForStep();
    // A tap beside the button must neither end the lesson nor reach the boosters. Only BtnInfo
    // leads on.
    hand.TapAt({0.5f, 0.1f});
    EXPECT_FALSE(hand.CanTap("StartBoost1"));
    EXPECT_FALSE(Seen(MouseBonusTutor::KEY));
    hand.Tap("BtnInfo");
    hand.WaitFor<BonusInfoWindow>();
    hand.ReachMenu();
    EXPECT_TRUE(Seen(MouseBonusTutor::KEY));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(TutorialStory, TheStartWindowOfABonusLevelHasNeitherToExplain) {
    StartDueFor(31, MouseBonusTutor::KEY);
    Game::User->Settings->Set(ChoosePowerUpTutor::KEY, 0);
    Reload(hand);
    hand.ReachMenu();
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    hand.Wait(1);
    EXPECT_FALSE(hand.Sees("UniversalTutorScreen"));
    // Both stay unseen, so the bonus level doesn't use them up and they can still come at an
    // ordinary one.
    EXPECT_FALSE(Seen(ChoosePowerUpTutor::KEY) || Seen(MouseBonusTutor::KEY));
}

TEST_F(TutorialStory, APlayerWithoutATeamIsLedToTheTeamsTab) {
    StartDueFor(15, CommunityTutor::KEY);
    WaitForStep();
    // Neither a tap elsewhere nor a swipe may leave the main tab. The button of the teams tab is
    // the one way on.
    hand.TapAt();
    hand.Swipe({0.9f, 0.6f}, {0.1f, 0.6f});
    EXPECT_EQ(Tabs().CurrentIndex(), MenuSlider::TAB_MAIN);

    hand.Tap(Tabs().GetTabButton(MenuSlider::TAB_COMMUNITY)->Owner());
    hand.Wait(2);
    EXPECT_EQ(Tabs().CurrentIndex(), MenuSlider::TAB_COMMUNITY);
    EXPECT_TRUE(Seen(CommunityTutor::KEY));
    hand.ReachMenu();
    EXPECT_FALSE(Tabs().ClickLocked());
}

TEST_F(TutorialStory, TheCoinsOfTheLevelLandBeforeItCovers) {
    hand.StartAt(14);
    Hand::ReachMenu();
    Hand::EnterLevel();
    DebugPanel::WinLevel();
    hand.WaitFor<WinLevelScreen>();
    hand.Wait(1.5);
    hand.Back();
    // Waits for the overlay alone and not for a step that can be tapped, since any longer wait
    // would give late coins time to land and hide the fault.
    hand.WaitUntil("the tutorial", [] { return Hand::Sees("UniversalTutorScreen"); });
    EXPECT_FALSE(Game::User->Items->IsAnyDropInFlight());
}

TEST_F(TutorialStory, OneThatWaitsForItsWindowLeavesTheBackKeyAlone) {
    StartDueFor(10, MouseBonusTutor::KEY);
    hand.Wait(1);
    // The tutorial is active but shows nothing until the start window opens, so Back must still
    // reach the menu and bring up the exit dialog.
    ASSERT_TRUE(Game::TutorController->IsAnyTutorActive());
    hand.Back();
    hand.WaitFor<ExitWindow>();
}

TEST_F(TutorialStory, OneThatFallsDueBehindTheStartWindowComesAfterTheLevel) {
    hand.StartAt(21);
    hand.ReachMenu();
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    Game::User->Settings->Set(WeeklyContestTutor::KEY, 0);
    // Called by hand to have the controller look for due tutorials while the start window is open.
    // The one just made due must wait, not lead the player in the level, and come once the menu is
    // back.
    Game::TutorController->OnInMenu();
    hand.Tap("StartLevelWindow/BtnPlay");
    hand.WaitUntil("the level", [] { return Game::PlayField && Game::CurrentLevelReactive; });
    EXPECT_FALSE(Hand::IsLed());
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_TRUE(Seen(WeeklyContestTutor::KEY));
}

TEST_F(TutorialStory, TheLessonOfAContestThatRunsEarlierThanTheRatingsWaitsForThem) {
    hand.StartAt(21);
    hand.ReachMenu();
    // Two levels above the player. The first level played brings him from 21 to 22, still below
    // 23, so the lesson must not start. The second brings him to 23, and it must have started and
    // been seen.
    Game::Settings->LEVEL_NEED_LEADERBOARD = 23;
    Game::User->Settings->Set(WeeklyContestTutor::KEY, 0);
    for (const bool isOpen : {false, true}) {
        hand.PlayLevel();
        EXPECT_EQ(log->Has("Started tutor: WeeklyContestTutor"), isOpen);
        EXPECT_EQ(Seen(WeeklyContestTutor::KEY), isOpen);
    }
}

TEST_F(TutorialStory, OneThatAWindowCoversDoesNotFollowThePlayerIntoALevel) {
    StartDueFor(15, CommunityTutor::KEY);
    WaitForStep();
    // Opens the start window over the running step by a call, not by a tap.
    Game::TryStartLevel();
    hand.Tap("StartLevelWindow/BtnPlay");
    hand.WaitUntil("the level", [] { return Game::PlayField && Game::CurrentLevelReactive; });
    EXPECT_FALSE(Hand::IsLed());
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_TRUE(Seen(CommunityTutor::KEY));
}

TEST_F(TutorialStory, AMessageOverTheWindowThatItHasOpenedOnlyHoldsItUp) {
    // Puts a message over the window of the running tutorial and leaves it there for four seconds.
    // The step must return after the message is closed, with the tutorial not yet marked as seen;
    // ReachMenu then takes it to its end.
    const auto interrupt = [&](const char* key) {
        InfoScreenExtensions::OfNoFreeSpace();
        hand.WaitFor<InfoWindow>();
        hand.Wait(4);
        hand.Tap("InfoWindow/GreenButton");
        WaitForStep();
        EXPECT_FALSE(Seen(key));
        hand.ReachMenu();
        EXPECT_TRUE(Seen(key));
        EXPECT_TRUE(IsAtRest());
    };
    StartDueFor(2, FirstQuestTutor::KEY);
    hand.Tap("BtnTasksNew");
    interrupt(FirstQuestTutor::KEY);
    // The purchase that the tutorial teaches has gone through in spite of the message.
    EXPECT_EQ(Game::User->Locations->Current->GetLocationProgressInt(), 1);
    hand.Quit();

    StartPassTutorial();
    hand.TapAt();
    interrupt(CafePassTutor::KEY);
    EXPECT_TRUE(GlobalPasses::CurrentCafe()->IsTaked(0, false));
}

TEST_F(TutorialStory, NoneLeadsOnInAnotherSavedGame) {
    // Has the server answer the next info_server request with the present user, altered by change.
    // The answer must be lined up before GetServerUserInfo sends the request. The tutorial under
    // way then finds itself in another state of the game and has to end without leaving anything
    // locked.
    const auto goOnWith = [&](void (*change)(ServerUser&)) {
        BaseApiResponse answer;
        answer.isSync = true;
        Maybe<ServerUser>& profile = answer.GetServerForUser().Profile;
        profile = Game::ServiceProvider->Data()->User;
        change(*profile);
        hand.Connection().AnswerOnce(WriteJson(answer), "info_server");
        Game::GetServerUserInfo();
        hand.Wait(1);
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
    };
    StartDueFor(2, FirstQuestTutor::KEY);
    WaitForStep();
    // The tutorial is leading to the tasks of place 1, which the new profile has already finished.
    goOnWith([](ServerUser& user) {
        user.Locations.Make().GetLocation(1).IsFinished = true;
        user.Locations->Current = 2;
    });
    EXPECT_EQ(Game::User->Locations->Current->Id(), 2);
    hand.Quit();

    StartDueFor(18, CollectionsTutor::KEY);
    hand.WaitUntil("the tutorial", Hand::IsLed);
    hand.FollowTutorial(2); // past its windows
    // Takes away all items while the tutorial is in the middle of explaining the collections.
    goOnWith([](ServerUser& user) { user.Items.Make().Clear(); });
}

TEST_F(TutorialStory, AStepDoesNotLieOverTheWindowThatCloses) {
    StartDueFor(18, CollectionsTutor::KEY);
    hand.WaitUntil("the tutorial", Hand::IsLed);
    hand.FollowTutorial(1);
    hand.Tap("CollectionsInfoScreen/ButtonOk");
    // The window is still closing at this moment. The next step may become ready only when it has
    // gone, which the check after WaitForStep proves.
    EXPECT_TRUE(Hand::Sees("CollectionsInfoScreen"));
    WaitForStep();
    EXPECT_FALSE(Hand::Sees("CollectionsInfoScreen"));
}

TEST_F(TutorialStory, TheWindowThatATutorialLedToClosesOnlyByItsCross) {
    // Frees the player from the tutorial while its window is open. Back must leave the window up,
    // and its Close button must still work.
    const auto cutOffIn = [&](const char* window) {
        WaitForStep();
        Game::TutorController->FreeLeadingTutors();
        hand.Back();
        hand.Wait(1);
        EXPECT_TRUE(Hand::Sees(window));
        hand.Tap("Close");
        hand.Wait(1);
        EXPECT_FALSE(Hand::Sees(window));
    };
    StartDueFor(2, FirstQuestTutor::KEY);
    hand.Tap("BtnTasksNew");
    cutOffIn("TasksNewWindow");
    hand.Quit();

    StartPassTutorial();
    hand.TapAt();
    hand.WaitFor<PassCafeWindow>();
    cutOffIn("PassCafeWindow");
}

TEST_F(TutorialStory, ThePassMayCloseJustWhenItsPrizesHaveScrolledBy) {
    // Closes the pass 0 to 4 frames after the scroll time is over, each time in a new game, to
    // meet the moments around the end of the scrolling one by one.
    for (int frames = 0; frames < 5; ++frames) {
        StartPassTutorial();
        hand.TapAt();
        hand.WaitFor<PassCafeWindow>();
        hand.Wait(CafePassTutor::SCROLL_DURATION);
        Engine::RunFrames(frames);
        Game::Windows->CloseTopScreen();
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
        hand.Quit();
    }
}

TEST_P(EachTutorial, CutOffAtAnyStepLeavesAGameThatGoesOn) {
    const auto [level, key, opener] = GetParam();
    const auto begin = [opener] {
        if (opener) Hand::Tap(opener);
        Hand::WaitUntil("the tutorial", Hand::IsLed);
    };
    // Each round takes a new player through that many steps and then reloads in the middle. If a
    // tutorial is over after three steps, rounds 0 to 2 cut it off and round 3 finds nobody led
    // any more and ends the loop. The tutorial must have been seen by then, and not in round 0,
    // which would mean that it never led at all.
    for (int steps = 0;; ++steps) {
        SCOPED_TRACE(steps);
        Hand player;
        player.SkipTo(level);
        player.Start();
        if (key == CafePassTutor::KEY) GlobalPasses::CurrentCafe()->StartEvent();
        Game::User->Settings->Set(key, 0);
        Hand::Wait(1);
        Reload(player);
        begin();
        Hand::FollowTutorial(steps);
        if (!Hand::IsLed()) {
            EXPECT_TRUE(steps > 0 && Seen(key));
            break;
        }

        Reload(player);
        if (steps == 0) begin(); // later on, what it teaches may have been done already
        Hand::ReachMenu();
        // Cut off before its first step was done, the tutorial has to come again and be completed.
        // After later steps it may stay unseen, because what it teaches may already be done.
        EXPECT_TRUE(steps > 0 || Seen(key));
        EXPECT_FALSE(Tabs().ClickLocked());
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_P(EachTutorial, GivesWayToAMessage) {
    const auto [level, key, opener] = GetParam();
    StartDueFor(level, key.c_str());
    if (key == CafePassTutor::KEY) {
        GlobalPasses::CurrentCafe()->StartEvent();
        // StartDueFor reloaded before the event was running, so the pass tutorial needs another
        // reload to come up.
        Reload(hand);
    }
    if (opener) {
        hand.ReachMenu();
        hand.Tap(opener);
    }
    hand.WaitUntil("the tutorial", Hand::IsLed);
    hand.FollowTutorial(key == CollectionsTutor::KEY ? 2 : 0); // that one begins with two windows
    WaitForStep();
    InfoScreenExtensions::OfNoFreeSpace();
    hand.WaitFor<InfoWindow>();
    // A canvas with an order strictly between these two would lie over the message, so the
    // tutorial must have taken its own parts down while the message is open.
    for (const Canvas* canvas : Scene::All<Canvas>())
        EXPECT_FALSE(canvas->order > SortingOrders::TutorialOverlay &&
                     canvas->order < SortingOrders::LiftedCounter)
            << canvas->Owner()->Name() << " lies on the message";
    hand.Tap("InfoWindow/GreenButton");
    WaitForStep();
    hand.FollowTutorial();
    EXPECT_TRUE(Seen(key));
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

// The two tutorials of the start window need BtnPlay as their opener. The key also becomes the
// test's name, so a new row needs a key of its own, made of letters, digits and underscores as
// GoogleTest demands.
INSTANTIATE_TEST_SUITE_P(
    , EachTutorial,
    testing::Values(Tutorial{2, FirstQuestTutor::KEY}, Tutorial{9, ChoosePowerUpTutor::KEY, "BtnPlay"},
                    Tutorial{10, MouseBonusTutor::KEY, "BtnPlay"}, Tutorial{15, CommunityTutor::KEY},
                    Tutorial{18, CollectionsTutor::KEY}, Tutorial{21, WeeklyContestTutor::KEY},
                    Tutorial{32, CafePassTutor::KEY}),
    [](const auto& row) { return row.param.key; });

TEST_F(TutorialStory, OneThatFailsLeavesNothingBehind) {
    hand.StartAt(4);
    hand.ReachMenu();
    const Promise<> over = Game::TutorController->TryRunTutor<BrokenTutor>(true);
    EXPECT_TRUE(Game::TutorController->IsAlreadyActiveBySaveKey("broken"));
    hand.Wait(1);

    // The second of waiting covers the tutorial's pause of half a second. Its exception must not
    // reach the caller: the promise resolves, but the tutorial isn't marked as seen.
    EXPECT_TRUE(over.IsResolved());
    EXPECT_FALSE(Seen("broken"));
    EXPECT_FALSE(Game::TutorController->IsAnyTutorActive());
    EXPECT_FALSE(Tabs().ClickLocked());
    // A lifted button has a Canvas of its own for as long as it is lifted, so none may be left on
    // it.
    EXPECT_FALSE(Hand::FindAll("BtnPlay").front()->Get<Canvas>());
    EXPECT_TRUE(IsAtRest());
}
