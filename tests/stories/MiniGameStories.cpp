/*
 * Plays three timed mini-games (a level race for a shared prize, a digging party and a prize
 * wheel) through a simulated player, against an in-process server. The fixtures build on one base
 * that moves the clock into an event, restarts the game and backs out of unrelated windows. Tests
 * drive the screen through `hand`, and change the model or the saved record directly where playing
 * would take too long. Saved and Count are compared on purpose: a reward is in the saved profile
 * while the displayed amount still lags behind it, until its window is dismissed. Most of the
 * trouble comes from clocks, lost connections, restarts and second devices, so the order of those
 * calls is part of what is tested.
 */
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/device/OutsideServices.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "events/GlobalData.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/UserFireHunger.h"
#include "foundation/AbstractAnimationController.h"
#include "net/GameNetwork.h"
#include "net/IServiceProvider.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/TempleOperations.h"
#include "net/operations/WheelOperations.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferPack.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "social/AccountSwitch.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/events/common/EventWaitEnterWindow.h"
#include "ui/windows/events/dig/CaribbeanBlockView.h"
#include "ui/windows/events/dig/CaribbeanPartyOfferWindow.h"
#include "ui/windows/events/dig/CaribbeanPartyWindow.h"
#include "ui/windows/events/dig/CaribbeanPlayfieldView.h"
#include "ui/windows/events/dig/FieldItemView.h"
#include "ui/windows/events/hunger/FireHungerRewardWindow.h"
#include "ui/windows/events/hunger/FireHungerWindow.h"
#include "ui/windows/events/wheel/Wheel.h"
#include "ui/windows/events/wheel/WheelSectorGraphics.h"
#include "ui/windows/events/wheel/WheelWindow.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"

namespace {
// Shared steps for the events. A test enters an event with StartDuring and uses Reach when other
// windows may come before the one it wants.
class MiniGameStory : public StoryTest {
protected:
    void StartDuring(const char* type) {
        hand.SkipTo(47);
        // The start is turned into an offset from the first day, and one hour is added so that the
        // event is surely running. The restart comes after the jump, so the game loads with the
        // event already open.
        hand.Pass(EventCalendar::Upcoming(type, Hand::FirstDay).TimeStart - Hand::FirstDay + Hand::Hours(1));
        Restart();
    }
    void Restart() {
        // A test may have killed the game itself to let time pass while it was off, so only a
        // running one is killed here.
        if (hand.IsRunning()) hand.Kill();
        hand.Start();
        hand.ReachMenu();
    }
    /// Backs out of whatever comes first.
    template <class Window>
    Window* Reach() {
        // The loop gives up after 200 glances, which is 50 seconds if each of them only waits. It
        // doesn't fail by itself: the WaitFor below gives the window its last chance and reports
        // the result.
        for (int glance = 0; glance < 200 && !dynamic_cast<Window*>(Hand::ReadyWindow()); ++glance) {
            if (Hand::ReadyWindow() && !Game::Locker->IsLocked) {
                const Ref<AbstractWindow> window = Hand::ReadyWindow();
                hand.Back();
                // Back may leave the same window in front, as with one that wants a tap to go on.
                // Without this tap the loop would spend its glances on that window.
                if (window && window == Hand::ReadyWindow()) hand.TapAt();
            } else {
                hand.Wait(0.25);
            }
        }
        return hand.WaitFor<Window>();
    }
};

// --- The hot kitchen ---

class HotKitchenStory : public MiniGameStory {
protected:
    static UserFireHunger& Kitchen() { return *UserFireHunger::Current(); }

    void Join() {
        // Read before the first tap, because going through the tutorial may change the setting.
        // Asked later, it could leave the three tutorial taps out and block the way to the play
        // button.
        const bool needsTutorial = !Game::User->Settings->WasHungerFireTutorShown;
        hand.Tap("FireHungerIcon/Button");
        hand.Tap("EventEnterWindow/PlayBtn");
        for (int act = 0; needsTutorial && act < 3; ++act) hand.Tap("TutorButton");
        hand.Tap("FireHungerStartPanel/PlayButton");
        hand.ReachMenu();
    }
    /// In the saved profile, as if the levels had been played.
    void SkipSteps(int count) {
        // This is the service provider's record and not the object that Kitchen() returns, so the
        // restart at the end is what brings the new score into the running game. Callers read
        // their coin balance after this, since one coin is given on the way.
        ServerFireEventData& record = *Game::ServiceProvider->Data()->GetHunger().Fire;
        for (int step = 0; step < count; ++step) record.AddWinScore(0);
        hand.Give(Item::MONEY1, 1);
        Restart();
    }
};

TEST_F(HotKitchenStory, TheLastLevelIsWonAndTheShareReachesTheCounter) {
    StartDuring("fire");
    Join();
    // Four steps are written into the record and the fifth is really won, so that the last one
    // goes through the level's own end and the window counts up to 5/5.
    SkipSteps(4);
    hand.EnterLevel();
    hand.WinLevel();
    Reach<FireHungerWindow>();
    hand.WaitUntil("the last step", [] { return Hand::TextOf("LevelsCountText") == "5/5"; });
    // Both are read before the tap that pays. The share is 5000 divided by the number of players,
    // rounded up: with 7 players it is (5000 + 6) / 7 = 715, where plain division would give 714.
    const int before = Saved(Item::MONEY1),
              share = (5000 + Kitchen().PlayersCount - 1) / Kitchen().PlayersCount;
    hand.Tap("TapToContinueButton");
    hand.WaitFor<FireHungerRewardWindow>();
    EXPECT_TRUE(Hand::SeesText(std::to_string(share)));
    EXPECT_EQ(Saved(Item::MONEY1), before + share);
    // The saved profile has the share already, but the displayed count must not run ahead of the
    // reward window, which is still open.
    EXPECT_LE(Count(Item::MONEY1), before);

    hand.Tap("FireHungerRewardWindow/BtnGet");
    bool isWinSeen = false;
    hand.WaitUntil("the menu", [&] {
        // Looks at each poll on the way to the menu, because a win screen that flashes up and goes
        // again would be missed by a single check at the end.
        isWinSeen |= Hand::Sees("WinLevelScreen");
        return Game::IsInMenu();
    });
    EXPECT_FALSE(isWinSeen) << "the player had left it before the kitchen's window came";
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
    EXPECT_FALSE(Hand::Sees("FireHungerIcon"));

    // A week leads from the start of this run into the next one, where the finished entry must not
    // keep the player from joining again.
    hand.Pass(Hand::Days(7));
    hand.WaitUntil("the next run", [] { return Hand::Sees("FireHungerIcon"); });
    hand.ReachMenu();
    Join();
    EXPECT_TRUE(Kitchen().CanPlay());
}

TEST_F(HotKitchenStory, ThePresentForJoiningIsShown) {
    StartDuring("fire");
    const int coins = Saved(Item::MONEY1);
    // The reward is set after the game has started and before joining, so joining reads the
    // changed schedule. The window is then still open when the amounts are compared: saved is 50
    // higher, displayed is unchanged.
    Game::ServiceProvider->Data()->GetHunger().Schedule.front().StartReward =
        ItemCount(Game::Static->Items->Money1(), 50);
    hand.Tap("FireHungerIcon/Button");
    hand.Tap("EventEnterWindow/PlayBtn");
    hand.WaitFor<TextRewardWindow>();
    EXPECT_EQ(Saved(Item::MONEY1), coins + 50);
    EXPECT_EQ(Count(Item::MONEY1), coins);
}

TEST_F(HotKitchenStory, TheFirstStepIsShownAlsoWhenTheGameWasOffMeanwhile) {
    StartDuring("fire");
    Join();
    Restart();
    hand.EnterLevel();
    hand.WinLevel();
    Reach<FireHungerWindow>();
    // The window opens with the score the player saw last and then counts up, so 0/5 has to be
    // read before the wait and 1/5 after it. The restart after joining makes sure that the last
    // seen score survives a reload.
    EXPECT_EQ(Hand::TextOf("LevelsCountText"), "0/5");
    hand.Wait(3);
    EXPECT_EQ(Hand::TextOf("LevelsCountText"), "1/5");
    EXPECT_EQ(Hand::TextOf("PlayersCountText"), std::to_string(Kitchen().PlayersCount) + "/100");
}

// The figure has stages 1 to 6, whatever the number of levels. A clip's fourth character is the
// stage it starts from and its last character the one it leads to, so each new clip must start
// where the one before it ended.
TEST_F(HotKitchenStory, TheFireRisesWithoutAJumpHoweverManyLevelsAreNeeded) {
    StartDuring("fire");
    Join();
    for (const int needed : {3, 5, 10}) {
        Kitchen().NeedScore = needed;
        int stage = 1;
        for (int score = 1; score <= needed; ++score) {
            // One level is new to the player at each showing, so the window has to animate just
            // the rise from score - 1 to score.
            Kitchen().LastSeenScore = score - 1;
            Kitchen().CurrentScore = score;
            Kitchen().ShowMainWindow(false, true);
            const auto* figure = Scene::Find("BackgroundAnim")->Get<AbstractAnimationController>();
            // Starts empty for each score, so the first clip of a newly opened window is checked
            // against the stage where the previous window stopped.
            std::string last;
            for (int glance = 0; glance < 40; ++glance) {
                hand.Wait(0.1);
                const std::string clip = figure->CurrentPlayingAnimation();
                // Forty glances 0.1 seconds apart see the same clip many times. Only a change of
                // clip is checked; otherwise a clip from 1 to 2 would be compared with stage 2 on
                // the second glance and fail.
                if (clip == last) continue;
                EXPECT_EQ(clip.substr(0, 4), "st_" + std::to_string(stage)) << score << "/" << needed;
                stage = clip.back() - '0';
                last = clip;
            }
            // Closed before the next score, so that the figure found by name belongs to the window
            // just shown and not to an old one.
            Game::Windows->CloseAllScreensPromise("a reload", true);
            hand.Wait(1);
        }
        EXPECT_EQ(stage, 6) << needed;
    }
}

TEST_F(HotKitchenStory, WhoLosesWaitsAndJoinsAgain) {
    StartDuring("fire");
    Join();
    hand.EnterLevel();
    hand.LoseLevel();
    Reach<FireHungerWindow>();
    EXPECT_NE(Hand::TextOf("FailedText").find("30m"), std::string::npos);
    EXPECT_EQ(Hand::TextOf("FireHungerWindow/Timer"), "Finished") << "the round goes on without them";
    hand.ReachMenu();

    hand.Tap("FireHungerIcon/Button");
    hand.WaitFor<EventWaitEnterWindow>();
    // One minute more than the 30 that the window has announced, so the wait is certainly over.
    hand.Pass(Hand::Minutes(31));
    hand.ReachMenu();
    Join();
    EXPECT_TRUE(Kitchen().CanPlay());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(HotKitchenStory, WhoLosesByAWrongClockWaitsNoLonger) {
    StartDuring("fire");
    Join();
    hand.SetOnline(false);
    // Offline, the game has no server to correct its clock. If the 30 minute wait were counted
    // from this wrong time, it would last five and a half hours once the clock is set right, and
    // joining below would be impossible.
    hand.SetClockAhead(Hand::Hours(5));
    hand.EnterLevel();
    hand.LoseLevel();
    Reach<FireHungerWindow>();
    hand.ReachMenu();
    hand.SetClockAhead(0);
    hand.ReachMenu();
    Join();
    EXPECT_TRUE(Kitchen().CanPlay());
}

TEST_F(HotKitchenStory, ASecondTapDoesNotReachThePlayButtonThatComesUpUnderIt) {
    // Taps one fixed point twice, 0.1 seconds apart. The first tap takes the button away and the
    // second falls on whatever has come up at the same place; if that started a level, the
    // kitchen's window would no longer be in front a second later.
    const auto tapTwiceOn = [&](const char* name) {
        hand.WaitUntil(name, [name] { return Hand::CanTap(name); });
        for (int tap = 0; tap < 2; ++tap) {
            hand.TapAt({0.5f, 0.055f});
            hand.Wait(0.1);
        }
        hand.Wait(1);
        EXPECT_TRUE(dynamic_cast<FireHungerWindow*>(Hand::ReadyWindow())) << name;
    };
    StartDuring("fire");
    // With the tutorial marked as seen, the start panel leads straight to the window with the play
    // button. The second half below needs the opposite.
    Game::User->Settings->WasHungerFireTutorShown = true;
    hand.Tap("FireHungerIcon/Button");
    hand.Tap("EventEnterWindow/PlayBtn");
    tapTwiceOn("FireHungerStartPanel/PlayButton");

    hand.ReachMenu();
    Game::User->Settings->WasHungerFireTutorShown = false; // on another device
    hand.Tap("FireHungerIcon/Button");
    // The tutorial takes three taps. Two are made normally, and the third, after which the play
    // button is free, is the one that is doubled.
    for (int act = 0; act < 2; ++act) hand.Tap("TutorButton");
    tapTwiceOn("TutorButton");
}

TEST_F(HotKitchenStory, AClockThatIsSetAheadDoesNotEndTheRound) {
    StartDuring("fire");
    Join();
    hand.SetOnline(false);
    // One hour more than the round's day. By the wrong clock the round is over, but the player has
    // neither lost nor won, so the play button must leave nothing waiting and the entry must still
    // be playable when the clock is right.
    hand.SetClockAhead(Hand::Hours(25));
    hand.Tap("FireHungerIcon/Button");
    hand.Tap("FireHungerWindow/PlayButton");
    hand.Wait(20);
    EXPECT_TRUE(IsAtRest()) << "who hasn't won waits for nothing";
    hand.SetClockAhead(0);
    EXPECT_TRUE(Kitchen().CanPlay());
}

TEST_F(HotKitchenStory, WhoHasNotWonInTimeGoesOnAtOnceOnADeadLine) {
    StartDuring("fire");
    Join();
    hand.Pass(Hand::Days(1));
    // The day has run out by now, so the level won below comes too late and the window shows the
    // failure instead of a step.
    hand.ReachMenu();
    hand.EnterLevel();
    hand.WinLevel();
    Reach<FireHungerWindow>();
    EXPECT_TRUE(Hand::Sees("FailedText"));
    hand.Connection().FromNowOn(Mischief::Silent);
    hand.Tap("TapToContinueButton");
    // The server doesn't answer from here on, so the menu must come within 6 seconds without
    // waiting for a reply. The 20 seconds after it leave time for a delayed connection window to
    // show up.
    hand.WaitUntil("the menu", [] { return Game::IsInMenu(); }, 6);
    hand.Wait(20);
    EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));

    hand.Connection().FromNowOn(Mischief::None);
    hand.WaitUntil("the connection", [] { return Game::Network->IsOnline(); }, 60);
    hand.ReachMenu();
    hand.Tap("FireHungerIcon/Button");
    hand.Tap("FireHungerWindow/PlayButton");
    // While the line was dead the entry could not be ended on the server. With the connection
    // back, the next tap on the play button must do it.
    hand.WaitUntil("its end", [] { return !Kitchen().IsInited(); });
}

TEST_F(HotKitchenStory, TheRoundRunsOutWhileItsWindowIsOpen) {
    StartDuring("fire");
    Join();
    hand.Tap("FireHungerIcon/Button");
    hand.WaitFor<FireHungerWindow>();
    hand.Pass(Hand::Hours(25));
    hand.WaitUntil("the bad news", [] { return Hand::Sees("FailedText"); });
    // Closes the window without the player, as a reload does. The entry has to outlive this, or
    // the player would lose it without having answered the bad news.
    Game::Windows->CloseAllScreensPromise("a reload", true);
    hand.Wait(2);
    EXPECT_TRUE(Kitchen().IsInited()) << "only the player ends the entry";
    hand.Tap("FireHungerIcon/Button");
    hand.Tap("FireHungerWindow/PlayButton");
    hand.ReachMenu();
    EXPECT_FALSE(Kitchen().IsInited());
    EXPECT_TRUE(IsAtRest());

    hand.Pass(Hand::Minutes(31));
    hand.ReachMenu();
    Join();
    EXPECT_TRUE(Kitchen().CanPlay());
}

TEST_F(HotKitchenStory, ARoundThatIsOverIsNotShownAfterEachLevelWithoutAConnection) {
    StartDuring("fire");
    Join();
    hand.SetOnline(false);
    hand.Pass(Hand::Hours(25));
    hand.ReachMenu();
    hand.EnterLevel();
    hand.WinLevel();
    int shown = 0;
    // Counts from the win onwards, up to the menu. Asking just at the end would miss a window that
    // opened and was closed again by ReachMenu.
    Game::Windows->CurrentScreen.SubscribeChanges(log, [&](const Ref<AbstractWindow>& window) {
        shown += dynamic_cast<FireHungerWindow*>(window.Get()) != nullptr;
    });
    hand.ReachMenu();
    EXPECT_EQ(shown, 0);
}

class LateShareStory : public HotKitchenStory, public testing::WithParamInterface<int> {};

TEST_P(LateShareStory, IsPaid) {
    StartDuring("fire");
    Join();
    // All five steps are in the record, so the prize is won but not yet collected when the game
    // goes off.
    SkipSteps(5);
    hand.Kill();
    hand.Pass(Hand::Days(GetParam()));
    Restart();
    // Starts a second time before collecting, so the share must also survive a start that has
    // already met the ended run.
    Restart();
    const int before = Saved(Item::MONEY1);
    hand.Tap("FireHungerIcon/Button");
    hand.Tap("FireHungerWindow/PlayButton");
    hand.Tap("FireHungerRewardWindow/BtnGet");
    hand.ReachMenu();
    EXPECT_GT(Saved(Item::MONEY1), before);
    EXPECT_TRUE(IsAtRest());
}

/// After the end of its run, and after the beginning of the next one.
INSTANTIATE_TEST_SUITE_P(Days, LateShareStory, testing::Values(4, 8));

// --- The island party ---

class IslandPartyStory : public MiniGameStory {
protected:
    static UserTempleBase& Party() { return *Game::Global->Temples->Current(); }
    // True while the saved data holds a record of the party. It is separate from the object that
    // Party() returns, and tests change one without the other to bring about a mismatch.
    static bool IsSaved() { return Game::ServiceProvider->Data()->GetTemples().Caribbean.Get(); }

    void Join() {
        StartDuring("caribbean");
        hand.Tap("CaribbeanIcon/Button");
        hand.Tap("CaribbeanPartyEnterWindow/PlayBtn");
        hand.Tap("CaribbeanPartyInfoWindow/ContinueButton");
        hand.WaitFor<CaribbeanPartyWindow>();
    }
    void Strike() {
        hand.Tap(Scene::First<CaribbeanPlayfieldView>()->GetRandomBlockForHint()->Owner());
        // Gives the strike time to lock the screen. Without it the wait below could find the lock
        // still open and return before the strike has begun.
        hand.Wait(0.1);
        hand.WaitUntil("the strike's end", [] { return !Game::Locker->IsLocked; });
    }
    void DigField() {
        // The index is read once, before the first strike, and the loop ends when it moves on. The
        // caller has to provide enough pickaxes, since a strike without one opens nothing and the
        // index would stay.
        for (const int index = Party().CurrentFieldIndex(); Party().CurrentFieldIndex() == index;) Strike();
        hand.WaitFor<TextRewardWindow>();
    }
};

TEST_F(IslandPartyStory, EveryFieldIsDugAndPaysOnce) {
    Join();
    hand.Give(Item::CARIBBEAN_PICKAXE, 110);
    const int before = Count(Item::MONEY1);
    DigField();
    // The first field is paid, but its reward window is still open, so the displayed coins must
    // not have moved yet.
    EXPECT_EQ(Count(Item::MONEY1), before);
    for (int field = 1; field < 5; ++field) {
        Reach<CaribbeanPartyWindow>();
        hand.Wait(2);
        DigField();
    }
    hand.ReachMenu();
    // The coin rewards of the whole island add up to 800. Counting them once at the end shows that
    // no field has paid twice on the way.
    EXPECT_EQ(Saved(Item::MONEY1), before + 50 + 150 + 600);
    EXPECT_FALSE(IsSaved() || Hand::Sees("OfferCaribbeanIcon") || Hand::Sees("CaribbeanIcon"));
    EXPECT_TRUE(IsAtRest());

    Restart();
    EXPECT_FALSE(Hand::Sees("CaribbeanIcon"));
    hand.Pass(Hand::Days(7));
    hand.WaitUntil("the next party", [] { return Hand::Sees("CaribbeanIcon"); });
}

TEST_F(IslandPartyStory, AFruitIsHiddenUntilOneOfItsCellsIsOpen) {
    const auto shown = [] { return Scene::All<FieldItemView>().size(); };
    Join();
    EXPECT_EQ(shown(), 0) << "it would shine through the sand while the window fades";
    hand.Tap(Scene::First<CaribbeanPlayfieldView>()->GetRandomBlockWithItemForHint()->Owner());
    hand.Wait(2);
    EXPECT_EQ(shown(), 1);
    hand.ReachMenu();
    hand.Tap("CaribbeanIcon/Button");
    hand.WaitFor<CaribbeanPartyWindow>();
    // The window has been built anew, so the open cell must come from the party's state and the
    // fruit must be visible without another strike.
    EXPECT_EQ(shown(), 1);
}

TEST_F(IslandPartyStory, WhatItHasPaidIsInTheServersSavedGameWhenItCanNoLongerBeDug) {
    Join();
    hand.ReachMenu();
    // Finishes the fields in the model without digging. The next tap on the icon then finds
    // nothing left to dig and ends the party.
    for (int field = 0; field < 5; ++field) Party().FinishField(field);
    hand.Tap("CaribbeanIcon/Button");
    hand.ReachMenu();
    // An assertion that stops the test, because the server's amount is meaningful only once the
    // end has gone through.
    ASSERT_FALSE(IsSaved());
    EXPECT_EQ(hand.Server().Accounts.Find(CurrentUid())->Profile->Items->GetCount(1), Saved(Item::MONEY1));
}

TEST_F(IslandPartyStory, WhatHasPaidDoesNotPayAgainWhenAnotherDeviceBeginsAnew) {
    Join();
    hand.ReachMenu();
    Party().FinishField(0);
    hand.Wait(6); // until the server has heard
    // Starts the event again as a second device would. The index must stay at 1, since a return to
    // 0 would let the first field be dug and paid once more.
    Party().StartEvent();
    hand.Wait(1);
    EXPECT_EQ(Party().CurrentFieldIndex(), 1);
}

TEST_F(IslandPartyStory, BoughtPickaxesAndAHalfDugFieldAreOnThePlayersOtherDeviceToo) {
    Join();
    hand.ReachMenu();
    hand.Tap("OfferCaribbeanIcon/Button");
    hand.Tap("CaribbeanPartyOfferWindow/BtnBuy");
    hand.ReachMenu();
    // Six pickaxes come with joining and 15 with the purchase, so 21 are there, more than the four
    // strikes below can use.
    EXPECT_EQ(Party().PicksCount, 6 + 15);
    const auto dig = [] { return WriteJson(Game::ServiceProvider->Data()->GetTemples().Caribbean); };
    for (const char* device : {"tablet", "phone", "tablet", "phone"}) {
        SCOPED_TRACE(device);
        const std::string before = dig();
        hand.Wait(1);
        hand.Quit();
        hand.SwitchTo(device);
        hand.Start();
        // IsLoaded is asked first, so the record is read only once the new game has its data.
        // Comparing the whole record as JSON covers pickaxes and opened cells at once.
        hand.WaitUntil("the other device's dig", [&] { return Game::IsLoaded && dig() == before; });
        hand.ReachMenu();
        hand.Tap("CaribbeanIcon/Button");
        hand.WaitFor<CaribbeanPartyWindow>();
        Strike();
    }
}

// The tablet finishes the field offline and the phone finishes the same field online, so the two
// saves contradict each other and the player has to choose. Whichever device runs afterwards, the
// total may be just 50 higher than before.
TEST_F(IslandPartyStory, AFieldThatWasFinishedOnTwoDevicesPaysOnce) {
    Join();
    Strike();
    hand.Wait(10);
    hand.Quit();
    hand.SwitchTo("tablet");
    hand.Start();
    hand.Wait(10);
    const int before = Saved(Item::MONEY1);
    hand.SetOnline(false);
    // Makes the tablet's save differ in more than the field, so that the choice between the two
    // saves has to be offered.
    hand.Give(Item::TOKEN, 1); // that the phone lacks
    Party().FinishField(0);
    hand.Quit();
    hand.SetOnline(true);
    hand.SwitchTo("phone");
    hand.Start();
    Party().FinishField(0);
    hand.Wait(10);
    hand.Quit();
    hand.SwitchTo("tablet");
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("CancelButton");
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    for (const char* device : {"tablet", "phone"}) {
        SCOPED_TRACE(device);
        // The tablet is still running in the first round, so it isn't started again. It quits at
        // the end of that round, and the phone is then switched to and started.
        if (!hand.IsRunning()) hand.SwitchTo(device), hand.Start();
        Party().FinishField(0);
        EXPECT_EQ(Saved(Item::MONEY1), before + 50);
        hand.Wait(10);
        hand.Quit();
    }
}

TEST_F(IslandPartyStory, AnotherAccountBringsNoDigOfThisOne) {
    Join();
    const StandInAccount& other = hand.Server().Accounts.Create();
    AccountSwitch{other.Uid, other.AuthKey, Game::ServiceProvider->Data()->User, other.Global}.Apply();
    Game::Reload(true, true);
    hand.WaitUntilEntered();
    // Both are checked, because either the live party or the saved record could have been carried
    // over into the other account.
    EXPECT_FALSE(Party().IsInited() || IsSaved());
}

TEST_F(IslandPartyStory, NothingCanBeDugAgainWhenTheServerMissesTheEnd) {
    Join();
    hand.ReachMenu();
    for (int field = 0; field < 5; ++field) Party().FinishField(field);
    // Just the first request to end the party fails. After the restart the finished fields must
    // still count as finished, and the next tap on the icon must get the end through.
    hand.Connection().Once(Mischief::Failing, "temple_end");
    hand.Tap("CaribbeanIcon/Button");
    hand.ReachMenu();
    Restart();
    hand.Tap("CaribbeanIcon/Button");
    hand.ReachMenu();
    EXPECT_FALSE(IsSaved() || Hand::Sees("CaribbeanIcon"));
}

TEST_F(IslandPartyStory, PickaxesRunOutAndALevelBringsMore) {
    Join();
    while (Party().PicksCount > 0) Strike();
    // A copy from before the strike without a pickaxe. Comparing it after the restart shows both
    // that the refused strike opened nothing and that the earlier ones were saved.
    const auto opened = Party().Fields[0].OpenedCells;
    if (Party().CurrentFieldIndex() == 0) Strike();
    EXPECT_TRUE(Hand::SeesText(Game::Localize("need_more_picks")));

    Restart();
    EXPECT_EQ(Party().Fields[0].OpenedCells, opened);
    hand.PlayLevel();
    EXPECT_GT(Party().PicksCount, 0);
    EXPECT_EQ(Hand::TextOf("CaribbeanIcon/Picks"), std::to_string(Party().PicksCount));

    const Picture icon = OffersController::GetOfferIcon(&Party())->GetImage()->GetPicture();
    EXPECT_THAT(OffersController::Current()->GetAllImages(), testing::Contains(icon))
        << "a hard level brings more of them, and says so beforehand";
}

TEST_F(IslandPartyStory, WhoLeavesWithoutAPickaxeIsSoldSome) {
    Join();
    // Opens six blocks, from {0, 0} to {1, 1}, in rows of four. That uses up the six pickaxes from
    // joining, so the 15 counted at the end are those bought.
    for (int cell = 0; cell < 6; ++cell) Party().OpenBlock(1, {cell % 4, cell / 4});
    Game::Windows->CloseAllScreensPromise("a reload", true);
    hand.Wait(2);
    // The window was closed by code, so no offer may appear. The offer belongs to the close
    // button, which is tapped next.
    EXPECT_TRUE(IsAtRest()) << "it was not the player who left";
    hand.Tap("CaribbeanIcon/Button");
    hand.Tap("CaribbeanPartyWindow/Close");
    hand.Tap("CaribbeanPartyOfferWindow/BtnBuy");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Party().PicksCount, 15);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(IslandPartyStory, AllThatIsSoldIsShownAndThePickaxesStandOut) {
    Join();
    auto* offer = Game::User->Offers->GetByType<UserOfferCaribbean>();
    const std::vector<std::string> sold = {Item::BOMB_TNT,       Item::BOMB_LINEBOMB, Item::CARIBBEAN_PICKAXE,
                                           Item::BOMB_LIGHTBALL, Item::BOOST_GLOVE,   Item::BOOST_SHAKER};
    // Replaced by one entry for each kind of item, so the view has to show the pickaxe among
    // others. The check in the loop works both ways: the pickaxe must be in the place named
    // Finest, and nothing else may be.
    offer->Items.clear();
    for (const std::string& item : sold) offer->Items.emplace_back(Game::Static->Items->Get(item), 7);
    offer->OnIconClick({});
    std::vector<std::string> shown;
    for (const auto* view : hand.WaitFor<CaribbeanPartyOfferWindow>()->Owner()->AllBelow<ItemCountView>()) {
        shown.push_back(view->GetItem()->ModelId);
        EXPECT_EQ(view->Owner()->Name() == "Finest", shown.back() == Item::CARIBBEAN_PICKAXE) << shown.back();
    }
    EXPECT_THAT(shown, testing::UnorderedElementsAreArray(sold));
}

TEST_F(IslandPartyStory, AFieldThatWasLeftInMidStrikePaysWhenItIsOpenedAgain) {
    Join();
    hand.Give(Item::CARIBBEAN_PICKAXE, 12);
    // Opens all 12 cells of the 4 by 3 field in the model, where no view is told of it. The
    // restart then leaves a fully dug field whose reward is still owed.
    for (int cell = 0; cell < 12; ++cell) Party().OpenBlock(0, {cell % 4, cell / 4});
    Restart();
    const int before = Saved(Item::MONEY1);
    hand.Tap("CaribbeanIcon/Button");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::MONEY1), before + 50);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(IslandPartyStory, AFieldThatIsDoneInTheLastSecondStillPays) {
    Join();
    hand.Give(Item::CARIBBEAN_PICKAXE, 12);
    // A block with an item is kept for last: as long as it is covered, the field can't be done.
    // The other 11 are opened in the model, so a single real strike finishes it.
    const CaribbeanBlockView* last = Scene::First<CaribbeanPlayfieldView>()->GetRandomBlockWithItemForHint();
    for (int cell = 0; cell < 12; ++cell)
        if (const Vector2Int place{cell % 4, cell / 4}; place != last->Position) Party().OpenBlock(0, place);
    const int before = Saved(Item::MONEY1);
    // Three seconds before the end, so the strike is still in time while the reward and the way
    // back to the menu may run past it.
    hand.Pass(Party().EndTime - 3 - hand.Now());
    hand.Tap(last->Owner());
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::MONEY1), before + 50);
    EXPECT_FALSE(Hand::Sees("CaribbeanIcon") || IsSaved());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(IslandPartyStory, ARefusedStrikeLeavesTheSandWhole) {
    Join();
    // Removes the saved record while the window and its party live on, so the server's side
    // refuses the strike. Strike() returns only when the lock is released, so a refusal must
    // release it as well.
    Game::ServiceProvider->Data()->GetTemples().Caribbean = nullptr;
    Expect("No caribbean is active");
    Strike();
    hand.Wait(1);
    // The field has 12 blocks, and a block that was taken away before the refusal arrived would be
    // missing here.
    EXPECT_EQ(Scene::First<CaribbeanPlayfieldView>()->Owner()->AllBelow<CaribbeanBlockView>().size(), 12u);
}

TEST_F(IslandPartyStory, ItEndsWhileItsWindowIsOpen) {
    Join();
    hand.Connection().Unknown = {"online", "profile"}; // any other answer tells the time as well
    hand.Pass(Hand::Days(3));
    hand.WaitUntil("its end", [] { return !Game::Windows->GetOpenWindow<CaribbeanPartyWindow>(); });
    hand.ReachMenu();
    EXPECT_FALSE(Hand::Sees("CaribbeanIcon") || IsSaved());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(IslandPartyStory, AStrikeBetweenItsEndAndThatOfItsWindowAsksForNothing) {
    Join();
    Game::ServiceProvider->Data()->GetTemples().Caribbean = nullptr;
    // Here the party already knows that it is over, unlike in the refused strike above, so no
    // message is announced: a strike must be dropped before it asks for anything.
    Party().IsDisposed = true;
    hand.Tap(Scene::First<CaribbeanPlayfieldView>()->GetRandomBlockForHint()->Owner());
    hand.WaitUntil("its end", [] { return !Game::Windows->GetOpenWindow<CaribbeanPartyWindow>(); });
    hand.Wait(1);
}

TEST_F(IslandPartyStory, ItEndsThoughTheServerFailsAtFirst) {
    Join();
    hand.ReachMenu();
    // The failure applies once, so the record can go only if the game gets over it and the end
    // still takes place.
    hand.Connection().Once(Mischief::Failing, "temple_end");
    hand.Pass(Hand::Days(3));
    hand.WaitUntil("its end", [] { return !IsSaved(); });
}

TEST_F(IslandPartyStory, ItsEndHoldsNobodyOnADeadLine) {
    Join();
    hand.ReachMenu();
    bool isAsked = false;
    Subscription watching = OperationWatch::Asked.Add(
        log, [&](const Operation& asked) { isAsked |= asked.Is<TempleEndOperation>(); });
    // The request to end the party stays unanswered. Two seconds after it was asked the screen
    // must be free, so the end can't hold the lock while waiting for the reply.
    hand.Connection().Once(Mischief::Silent, "temple_end");
    hand.Pass(Hand::Days(3));
    hand.WaitUntil("its end", [&] { return isAsked; });
    // The handler writes to a local variable, so it is ended before that variable goes out of
    // scope.
    watching.End();
    hand.Wait(2);
    EXPECT_FALSE(Game::Locker->IsLocked);
}

TEST_F(IslandPartyStory, ItEndsWhileTheGameIsOffAndTheNextOneBeginsAfresh) {
    Join();
    Strike();
    hand.Kill();
    hand.Pass(Hand::Days(7));
    Restart();
    hand.Tap("CaribbeanIcon/Button");
    hand.Tap("CaribbeanPartyEnterWindow/PlayBtn");
    hand.WaitFor<CaribbeanPartyWindow>();
    // The strike left five of the six pickaxes, so six here means that the new party has started
    // from its own beginning.
    EXPECT_EQ(Party().PicksCount, 6);
}

TEST_F(IslandPartyStory, AClockThatIsSetAheadDoesNotEndIt) {
    Join();
    // Five days is longer than the party lasts, but the connection is on, so the game can go by
    // the server's time and must keep the event.
    hand.SetClockAhead(Hand::Days(5));
    hand.ReachMenu();
    EXPECT_TRUE(IsSaved() && Party().IsActive());
    EXPECT_TRUE(Hand::Sees("CaribbeanIcon"));
}

TEST_F(IslandPartyStory, AClockThatIsSetAheadWithoutAConnectionHidesItForThatLongOnly) {
    Join();
    hand.ReachMenu();
    // Offline, the wrong clock is all there is and hides the party. The two rounds try both cures:
    // first the clock is set right while still offline, then the connection returns while the
    // clock is still wrong.
    for (const bool isSetRight : {true, false}) {
        SCOPED_TRACE(isSetRight);
        hand.SetOnline(false);
        hand.SetClockAhead(Hand::Days(5));
        hand.WaitUntil("its end", [] { return !Hand::Sees("CaribbeanIcon"); });
        isSetRight ? hand.SetClockAhead(0) : hand.SetOnline(true);
        hand.WaitUntil("its return", [] { return Hand::Sees("CaribbeanIcon"); });
    }
    EXPECT_TRUE(IsSaved() && Party().IsActive());
}

TEST_F(IslandPartyStory, PickaxesThatArePaidForAsItEndsWaitForTheNextOne) {
    Join();
    hand.Back();
    hand.ReachMenu();
    hand.SetOnline(false);
    hand.Tap("OfferCaribbeanIcon/Button");
    hand.Tap("CaribbeanPartyOfferWindow/BtnBuy");
    hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); });
    // Killed with the purchase still on its way, so the pickaxes are delivered a week later, when
    // the party they were bought in is over. They have to be added to the six of the next one.
    hand.Kill();
    hand.SetOnline(true);
    hand.Pass(Hand::Days(7));
    Restart();
    hand.Tap("CaribbeanIcon/Button");
    hand.Tap("CaribbeanPartyEnterWindow/PlayBtn");
    hand.WaitFor<CaribbeanPartyWindow>();
    EXPECT_EQ(Party().PicksCount, 6 + 15);
}

// --- The wheel ---

class WheelStory : public MiniGameStory {
protected:
    void Open() {
        hand.Tap("ProgressWheelSlider");
        hand.WaitFor<WheelWindow>();
    }
    /// What the pointer has stopped at must be what the player has got.
    void SpinBy(const char* button, int coinsPaid) {
        // The balance expected once the price is paid. With 1000 coins, a price of 60 and a prize
        // of 100 coins, the display must show 940 while the profile already holds 1040.
        const int coins = Saved(Item::MONEY1) - coinsPaid;
        hand.Tap(button);
        hand.WaitFor<TextRewardWindow>(90);
        const Wheel* wheel = Scene::First<Wheel>();
        // Read from the sector at which the wheel has stopped, not from the server's answer, so
        // that a wheel stopping at the wrong field is noticed.
        const ItemCount prize = wheel->GetSector(wheel->CurrentSector())->TargetSection->Reward;
        EXPECT_EQ(Count(Item::MONEY1), coins);
        EXPECT_EQ(Saved(Item::MONEY1), coins + (prize.Item()->IsMoney1() ? prize.Count : 0));
        // Items are checked by the gap between saved and displayed amount, which must be the
        // prize. Coins were checked above, and eternal boosts are left out of this comparison.
        if (!prize.Item()->IsMoney1() && !prize.Item()->IsEternalBoostAdd())
            EXPECT_EQ(Saved(prize.Item()->ModelId), Count(prize.Item()->ModelId) + prize.Count);
        Reach<WheelWindow>();
        hand.Wait(3);
    }
};

TEST_F(WheelStory, ATokenAndThenCoinsPayForWhatThePointerShows) {
    hand.StartAt(20);
    hand.ReachMenu();
    hand.Give(Item::WHEEL_TOKEN, 1);
    hand.Give(Item::MONEY1, 1000);
    Open();
    SpinBy("SpinButtonItem", 0);
    EXPECT_EQ(Saved(Item::WHEEL_TOKEN), 0);
    for (int spin = 0; spin < 4; ++spin) SpinBy("SpinButtonItemMoney", 60);

    // A first purchase while the wheel is open.
    Game::ServiceProvider->Data()->GetUserBank().BuyWeight = Game::User->Bank->UserBuyWeight = 5;
    // The same four paid spins as before, now with a changed weight of the buyer, so pointer and
    // prize must still agree when the wheel changes under an open window. The eight spins cost 480
    // of the coins given.
    for (int spin = 0; spin < 4; ++spin) SpinBy("SpinButtonItemMoney", 60);
    EXPECT_TRUE(Hand::SeesText("1,000!"));
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(WheelStory, EachFieldTellsItsChance) {
    const auto chances = [] {
        std::string told;
        for (int field = 0; field < 8; ++field)
            told += Hand::TextOf("Sector" + std::to_string(field) + "/Chance") + " ";
        return told;
    };
    hand.StartAt(20);
    hand.ReachMenu();
    Open();
    hand.Wait(3);
    EXPECT_EQ(chances(), "2% 16% 24% 16% 12% 12% 12% 6% ");

    // A newer table, whose weights aren't percentages.
    std::vector<WheelSection>& fields = Game::Static->Wheels->Get(WheelsData::NOT_PAYED_USER)->Sections;
    // With one jackpot the weights add up to 1 + 7 * 17 = 120. The jackpot's chance is 1 / 120,
    // shown as 0.8%, and the others' is 17 / 120, shown as 14.2%.
    for (WheelSection& field : fields) field.Chance = field.IsJackpot() ? 1 : 17;
    // The window is already open when the table changes, so a spin has to pass before the new
    // chances are read.
    SpinBy("SpinButtonItemMoney", 60);
    EXPECT_EQ(chances(), "0.8% 14.2% 14.2% 14.2% 14.2% 14.2% 14.2% 14.2% ");
}

TEST_F(WheelStory, WhoTapsOnThroughThePrizePaysForNoOtherSpin) {
    hand.StartAt(20);
    hand.ReachMenu();
    hand.Give(Item::WHEEL_TOKEN, 1);
    Open();
    int spins = 0;
    // Counts the answered spins, so a second one is noticed even if its prize is hidden by the
    // tapping.
    Subscription watch =
        OperationWatch::Answered.Add(log, [&](const Operation& operation, const BaseResponse&) {
            spins += operation.Is<WheelSpinOperation>();
        });
    hand.Tap("SpinButtonItem");
    // Sixty taps of 0.35 seconds last 21 seconds, through the spin and its prize, all where the
    // spin button was tapped. Once the token is spent, a tap that gets through could pay for the
    // next spin with coins.
    for (int tap = 0; tap < 60; ++tap) {
        Pointer::Press(Pointer::PressPosition());
        hand.Wait(0.05);
        Pointer::Release();
        hand.Wait(0.3);
    }
    watch.End();
    EXPECT_TRUE(dynamic_cast<WheelWindow*>(Hand::ReadyWindow())) << "the prize has been seen";
    EXPECT_EQ(spins, 1);
}

TEST_F(WheelStory, AnAdvertPaysForASpin) {
    hand.SkipTo(20);
    // Set up between the skip and the restart, so the game finds the simulated services when it
    // starts.
    OutsideServices::Simulate();
    Restart();
    hand.PlayLevel();
    hand.WaitUntil("an advert", [] { return RewardedAdvert::IsOffered(UserAdType::AD_REWARD_WHEEL); }, 120);
    Game::User->Settings->LastWheelProgressStep = 1;
    Open();
    SpinBy("SpinButtonAd", 0);
}

TEST_F(WheelStory, ARefusedSpinTurnsNothing) {
    hand.StartAt(20);
    hand.ReachMenu();
    // Changes just the running game's items. The button accepts the token, but the saved profile
    // can't pay it, so the spin is refused after the tap.
    Game::User->Items->OnChanged(Game::Static->Items->WheelToken()->Id, 1, 1); // the saved profile has none
    Open();
    hand.Tap("SpinButtonItem");
    hand.Wait(1);
    // Both count: the wheel mustn't turn for a spin that was refused, and the lock taken for it
    // must be gone, or the player would be stuck in the window.
    EXPECT_FALSE(Scene::First<Wheel>()->IsRotating || Game::Locker->IsLocked);
    hand.Wait(10);
    EXPECT_TRUE(dynamic_cast<WheelWindow*>(Hand::ReadyWindow()));
}
} // namespace
