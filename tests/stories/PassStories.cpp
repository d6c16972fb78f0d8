/*
 * Plays the cafe pass through as a player would: joining, climbing the ladder of steps, buying the
 * golden track, and seeing a season end while levels, payments, clocks and the connection get in
 * the way. Each story starts in the menu at level 32 with a pass at hand but not yet joined. Most
 * then join with a chosen score, act through taps on named buttons, and compare counted or saved
 * items with what was there before. Console commands set up scores and end times, while the
 * simulated store and server supply late, missing or refused answers.
 */
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/device/Console.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "engine/device/Store.h"
#include "engine/draw/Camera.h"
#include "events/passes/GlobalPasses.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PassOperations.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/MovesPayments.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "standin/InProcessTransport.h"
#include "standin/teams/StandInTeams.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/tutorials/CafePassTutor.h"
#include "ui/windows/events/common/EventEnterWindow.h"
#include "ui/windows/events/common/EventInfoWindow.h"
#include "ui/windows/events/pass/BuyCafePassWindow.h"
#include "ui/windows/events/pass/PassCafeActivatedWindow.h"
#include "ui/windows/events/pass/PassCafeProgressBar.h"
#include "ui/windows/events/pass/PassCafeWindow.h"
#include "ui/windows/level/moves/TryAgainWindow.h"
#include "ui/windows/reward/ObjectRewardWindow.h"
#include "ui/windows/reward/PassRewardWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"

namespace {
class PassStory : public StoryTest {
protected:
    void SetUp() override {
        hand.StartAt(32);
        hand.ReachMenu();
        ASSERT_TRUE(Pass());
    }

    // Looked up afresh at each call, because the current pass changes from season to season and is
    // null once a finished season has been closed. Stories that cross a season's end must check it
    // before use.
    static UserPassCafe* Pass() { return GlobalPasses::CurrentCafe(); }

    // Starts the event directly, so neither the tutorial nor the invitation comes up, then sets
    // the score by console. It needs a current pass. Stories use it with zero, with scores beyond
    // the last step, and even with -1.
    static void JoinWith(int points) {
        Pass()->StartEvent();
        ASSERT_TRUE(Console::Run(Format("pass_score {}", points)));
    }

    // The end is put one second ahead and three seconds are waited, so the season runs out while
    // the game is running, with open windows left to notice it themselves.
    static void EndSeason() {
        ASSERT_TRUE(Console::Run(Format("pass_endtime {}", GameTime::Now() + 1)));
        Hand::Wait(3);
    }

    // Needs the menu, where the pass icon can be tapped.
    static PassCafeWindow* OpenLadder() {
        Hand::Tap("PassCafeIcon/Button");
        return Hand::WaitFor<PassCafeWindow>();
    }

    // Taps near the edge of the view, once a second, to dismiss whatever lies in between. The
    // window is looked for before each tap, so none lands on it once it is open. After 40 taps the
    // loop gives up, and the wait below decides whether the story fails.
    template <class Window>
    static void TapThroughTo() {
        for (int tap = 0; tap < 40 && !Game::Windows->GetOpenWindow<Window>(); ++tap) {
            Hand::TapAt({0.5f, 0.05f});
            Hand::Wait(1);
        }
        Hand::WaitFor<Window>();
    }
};

TEST_F(PassStory, TheFirstLevelBringsTheTutorialAndTheNextOneFillsTheBar) {
    // With the tutorial marked as not seen, the first level's end runs it. The tutorial leaves the
    // pass active with the free reward of step 0 taken, and that level itself adds no points.
    Game::User->Settings->Set(CafePassTutor::KEY, 0);
    hand.PlayLevel();
    EXPECT_TRUE(AbstractSaveTutor::WasTutor(CafePassTutor::KEY));
    ASSERT_TRUE(Pass()->IsActive());
    EXPECT_TRUE(Pass()->IsTaked(0, false));
    EXPECT_EQ(Pass()->TotalProgress, 0);

    // The bar has gone again by the time PlayLevel returns, so it has to be looked for in every
    // frame. The |= keeps a sighting from being wiped out by later frames.
    bool wasBarSeen = false;
    Streams::EveryFrame(Pass(),
                        [&] { wasBarSeen |= Game::PlayField && Scene::First<PassCafeProgressBar>(); });
    hand.PlayLevel();
    EXPECT_GT(Pass()->TotalProgress, 0);
    EXPECT_TRUE(wasBarSeen);
    EXPECT_FALSE(Scene::First<PassCafeProgressBar>());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(PassStory, AnInvitationThatIsClosedStartsThePassAllTheSame) {
    // Stands in for a finished level, so the windows that follow can be examined without playing
    // one.
    Pass()->OnLevelEnd();
    hand.WaitFor<EventEnterWindow>();
    EXPECT_FALSE(hand.SeesText("to take part"));
    hand.Back();
    hand.WaitFor<PassCafeWindow>();
    hand.ReachMenu();

    // Then one reminder of the reward, one of the premium pass, and quiet for a week.
    const auto windowsAfterLevel = [&] {
        // The count is taken before ReachMenu, which leaves no window open for the next call.
        Pass()->OnLevelEnd();
        const int count = Game::Windows->OpenedWindowsCount();
        hand.ReachMenu();
        return count;
    };
    EXPECT_EQ(windowsAfterLevel(), 1);
    EXPECT_EQ(windowsAfterLevel(), 2);
    EXPECT_EQ(windowsAfterLevel(), 0);
    // Six days are still within the quiet week. One more day and a minute takes it just past seven
    // days, and the two windows come back.
    hand.Pass(Hand::Days(6));
    hand.ReachMenu();
    EXPECT_EQ(windowsAfterLevel(), 0);
    hand.Pass(Hand::Days(1) + 60);
    hand.ReachMenu();
    EXPECT_EQ(windowsAfterLevel(), 2);
    // A time noted a year ahead must not count as a recent showing, or the offer would stay silent
    // for that whole year.
    Game::User->Settings->PassCafeShowBuyTime = GameTime::Now() + Hand::Days(365); // noted by a wrong clock
    EXPECT_EQ(windowsAfterLevel(), 2);
}

TEST_F(PassStory, TheInvitationComesWhenTheWinsCoinsHaveLanded) {
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(2);
    hand.Tap("BtnContinueBig");
    hand.WaitFor<EventEnterWindow>();
    // The invitation must not cover coins that are still flying. When it opens, nothing is in
    // flight and the shown count has caught up with the saved one.
    EXPECT_FALSE(Game::User->Items->IsAnyDropInFlight());
    EXPECT_EQ(Count(Item::MONEY1), Saved(Item::MONEY1));
}

TEST_F(PassStory, APlayerWhoEndsTheGameAtTheWinWindowIsInvitedAtTheNextStart) {
    // A player new to the pass gets the tutorial, one who has seen it gets the invitation window.
    // Both must survive the game being killed at the win window, before Continue was tapped.
    for (const bool isFirstPass : {true, false}) {
        Game::User->Settings->Set(CafePassTutor::KEY, !isFirstPass);
        EXPECT_FALSE(Pass()->IsInited()) << "before the season's first level";
        hand.EnterLevel();
        hand.WinLevel();
        hand.Kill();
        hand.Start();
        hand.WaitUntil("the invitation", [&] {
            return isFirstPass ? CafePassTutor::IsRunning()
                               : Game::Windows->GetOpenWindow<EventEnterWindow>() != nullptr;
        });
        hand.ReachMenu();
        EXPECT_TRUE(Pass()->IsActive());
        hand.Quit();
        // Makes a new player for the second round, whose pass has not been started either. Without
        // this the first round's active pass would fail the IsInited check.
        hand.ForgetAllButServer();
        hand.StartAt(32);
        hand.ReachMenu();
    }
}

TEST_F(PassStory, ForAPlayerWhoTriesALostLevelAgainTheNextWinCounts) {
    hand.EnterLevel();
    hand.LoseLevel();
    hand.EnterLevel();
    hand.WinLevel();
    // The story never starts the pass itself, yet the second level's points are there already at
    // the win window. After Continue the ladder opens, not an invitation.
    EXPECT_GT(Pass()->TotalProgress, 0);
    hand.Wait(2);
    hand.Tap("BtnContinueBig");
    hand.WaitFor<PassCafeWindow>();
}

TEST_F(PassStory, RewardsAreTakenOnceAndThePurchaseOpensTheGoldenOnes) {
    // Twelve points reach steps 0 and 1, which is all this story takes from.
    JoinWith(12);
    const int coins = Count(Item::MONEY1);
    const Ref<PassCafeWindow> ladder = OpenLadder();
    hand.Tap("Step0/Regular/GetButton");
    // Coins are counted when they land, not when the button is tapped. By the tap on the cell the
    // 20 have arrived, and the cell says so instead of paying again.
    EXPECT_EQ(Count(Item::MONEY1), coins);
    hand.Tap("Step0/Regular/Cell");
    EXPECT_EQ(Count(Item::MONEY1), coins + 20);
    EXPECT_TRUE(hand.SeesText("You already have"));
    hand.Tap("Step1/Premium/Cell");
    EXPECT_TRUE(hand.SeesText("Activate the pass"));

    hand.Tap("ActivatePassBtn");
    hand.Tap("BuyCafePassWindow/BuyButton");
    hand.Tap("PassCafeActivatedWindow/ContinueButton");
    hand.WaitFor<PassRewardWindow>();
    // This condition also acts: at each look it taps a reward window away, provided that window is
    // in front and input is not locked. It ends when the golden button itself can be tapped.
    hand.WaitUntil("the golden button", [&] {
        if (!Game::Locker->IsLocked && dynamic_cast<PassRewardWindow*>(hand.ReadyWindow())) hand.TapAt();
        return hand.CanTap("Step1/Premium/GetButton");
    });
    EXPECT_FALSE(hand.Sees("ActivatePassBtn"));
    // The saved amount of this item is the end time of the season it was bought for, so it tells
    // one season's purchase from another's.
    EXPECT_EQ(Saved(Item::GOLDEN_NAME), Pass()->EndTime);
    hand.Tap("Step1/Premium/GetButton");
    hand.ReachMenu();
    EXPECT_EQ(Count(Item::MONEY1), coins + 20 + 60);
    EXPECT_TRUE(IsAtRest());

    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    ASSERT_TRUE(Pass());
    // After the restart the golden reward of step 1 is still marked as taken and the free one is
    // not, as nobody tapped it. The second argument of IsTaked chooses the golden track.
    EXPECT_TRUE(Pass()->IsPremiumActive && Pass()->IsTaked(1, true) && !Pass()->IsTaked(1, false));
}

TEST_F(PassStory, TheLadderOpensAtThePresentStep) {
    JoinWith(60);
    const int step = Pass()->CurrentThreshold()->Index;
    // The present step must be far enough from step 0 for the two not to share the view. Otherwise
    // the last check would prove nothing about scrolling.
    ASSERT_GT(step, 5);
    OpenLadder();
    EXPECT_TRUE(hand.CanTap(Format("Step{}/Regular/Cell", step)));
    EXPECT_FALSE(hand.CanTap("Step0/Regular/Cell")) << "though its reward is still to be taken";
}

TEST_F(PassStory, WhoHasTheLastStepsPictureGetsSomethingInItsPlace) {
    // Given before the pass is joined, so the picture is already owned when step 15 offers it.
    hand.Give("ava_hamster", 1);
    JoinWith(207);
    OpenLadder();
    hand.Tap("ActivatePassBtn");
    hand.Tap("BuyCafePassWindow/BuyButton");
    hand.Tap("PassCafeActivatedWindow/ContinueButton");
    hand.WaitFor<PassRewardWindow>();
    hand.WaitUntil("the ladder", [&] {
        if (!Game::Locker->IsLocked && dynamic_cast<PassRewardWindow*>(hand.ReadyWindow())) hand.TapAt();
        return dynamic_cast<PassCafeWindow*>(hand.ReadyWindow()) && !Game::Locker->IsLocked;
    });
    // Counted after the purchase windows are gone, so the difference of two comes from step 15
    // alone. The step then counts as taken although the picture itself was not handed out again.
    const int balls = Saved(Item::BOMB_LIGHTBALL);
    hand.Tap("Step15/Premium/GetButton");
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::BOMB_LIGHTBALL), balls + 2);
    EXPECT_TRUE(IsAtRest());
    OpenLadder();
    hand.Tap("Step15/Premium/Cell");
    EXPECT_TRUE(hand.SeesText("You already have"));
}

TEST_F(PassStory, BoughtWhenTheMovesRunOutItSavesTheLevel) {
    JoinWith(0);
    hand.EnterLevel();
    hand.RunOutOfMoves();
    hand.Tap("CafePassPanel/InfoButton");
    hand.Tap("BuyCafePassWindow/BuyButton");
    hand.Tap("PassCafeActivatedWindow/ContinueButton");
    // Closes the windows after the purchase until none is left and play goes on. The limit of 40
    // keeps a window that won't close from hanging the story; the check below then reports it.
    for (int tap = 0; tap < 40 && Game::Windows->OpenedWindowsCount() > 0; ++tap) {
        hand.Wait(1);
        if (hand.ReadyWindow()) hand.TapAt({0.5f, 0.05f});
    }
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
    EXPECT_TRUE(Pass()->IsPremiumActive);
    EXPECT_EQ(int(Game::PlayField->Stats()->Moves), 5);
}

TEST_F(PassStory, BoughtInTheMenuAndConfirmedInALevelItLeavesTheOfferOfMovesAsItIs) {
    JoinWith(0);
    hand.EnterLevel();
    hand.RunOutOfMoves();
    // Kept to tell later whether this very window is still there, and to avoid tapping it.
    const Ref<TryAgainWindow> offer = hand.WaitFor<TryAgainWindow>();
    // Confirms a payment that was not begun from the offer's own panel. Such a pass must become
    // active without adding moves or closing the offer.
    Make<CafePassMetaPayment>(UserPassCafe::TYPE, UserBank::Position(4), 0)->OnConfirm();
    hand.Tap("PassCafeActivatedWindow/ContinueButton");
    // Runs a fixed number of rounds, since the right result is that the offer stays open. Taps go
    // to other windows only, so a vanished offer can't be blamed on the story's own finger.
    for (int tap = 0; tap < 20; ++tap) {
        hand.Wait(1);
        if (hand.ReadyWindow() && hand.ReadyWindow() != offer) hand.TapAt({0.5f, 0.05f});
    }
    EXPECT_TRUE(Pass()->IsPremiumActive);
    ASSERT_TRUE(offer) << "without moves and without the offer the level can't end";
    EXPECT_EQ(Game::PlayField->Stats()->AddMovesCount, 0) << "the next moves would cost more";
}

TEST_F(PassStory, BoughtInTheMenuAndChargedLateItIsNotSoldAgainWhenTheMovesRunOut) {
    JoinWith(0);
    // The store answers after 90 seconds, longer than the game is willing to wait. The purchase is
    // thus still open when the level begins, and turns up while the moves have run out.
    Simulation::Answer("buy", {.delay = 90});
    Pass()->BuyPremium();
    hand.Wait(UserBank::LongestWait + 1);
    hand.EnterLevel();
    hand.RunOutOfMoves();
    const Ref<TryAgainWindow> offer = hand.WaitFor<TryAgainWindow>();
    hand.WaitUntil("the pass", [] { return Pass()->IsPremiumActive; }, 90);
    hand.Tap("PassCafeActivatedWindow/ContinueButton");
    // Plays an eager buyer: whenever the panel's buy button can be tapped, it is. Other windows
    // are tapped away, until the offer is in front again without the panel. In spite of those taps
    // there must be one payment.
    hand.WaitUntil("the end of its offer", [&] {
        const bool isBack = hand.ReadyWindow() == offer;
        if (hand.CanTap("CafePassPanel/BuyButton"))
            hand.TapNow(*hand.FindAll("CafePassPanel/BuyButton").front());
        else if (hand.ReadyWindow() && !isBack)
            hand.TapAt({0.5f, 0.05f});
        return isBack && !hand.Sees("CafePassPanel");
    });
    hand.Wait(5);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
}

TEST_F(PassStory, WhileItIsOnItsWayItIsOfferedNowhere) {
    JoinWith(0);
    // Nine unanswered questions keep the payment undecided for the length of the story.
    for (int question = 0; question < 9; ++question)
        hand.Connection().Once(Mischief::Silent, "check_payment");
    OpenLadder();
    hand.Tap("ActivatePassBtn");
    hand.Tap("BuyCafePassWindow/BuyButton");
    hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); });
    hand.Wait(1.5);
    EXPECT_FALSE(hand.Sees("BuyCafePassWindow") || hand.Sees("ActivatePassBtn"));
    // The message has to be gone first, or the checks that follow would find the old one instead
    // of an answer to their own taps.
    hand.WaitUntil("the end of that word", [] { return !Hand::SeesText("on its way"); });
    for (const char* golden : {"Step1/Premium/Cell", "CashboxView/BtnHint"}) {
        hand.Tap(golden);
        hand.Wait(0.5);
        EXPECT_TRUE(hand.SeesText("on its way"));
    }
    hand.ReachMenu();
    hand.EnterLevel();
    hand.RunOutOfMoves();
    hand.WaitFor<TryAgainWindow>();
    EXPECT_FALSE(hand.Sees("CafePassPanel"));
}

TEST_F(PassStory, PaidWhenItsSeasonIsOverItOpensTheNextOne) {
    JoinWith(0);
    // The game is killed before it hears that the payment went through. Fourteen days later that
    // season is over, so the purchase has to be honoured in the next one.
    hand.Connection().Once(Mischief::Silent, "check_payment");
    Pass()->BuyPremium();
    hand.Wait(1);
    hand.Kill();
    hand.Pass(hand.Days(14));
    hand.Start();
    hand.WaitUntil("word of it", [] { return Hand::SeesText("Your purchase is here!"); });
    // The first round is the season the late payment opens, the second is the one after it, which
    // must be an ordinary one. This shows that one payment is used up by one season.
    for (const bool isPremium : {true, false}) {
        // Up to three levels are allowed, because an old season may first have to be ended through
        // its icon before a level can start the new one. Pass() may be null in between.
        for (int level = 0; level < 3 && !(Pass() && Pass()->IsActive()); ++level) {
            hand.ReachMenu();
            if (hand.Sees("PassCafeIcon")) hand.Tap("PassCafeIcon/Button"); // ends the last season
            hand.ReachMenu();
            hand.PlayLevel();
        }
        ASSERT_TRUE(Pass() && Pass()->IsActive());
        EXPECT_EQ(Pass()->IsPremiumActive, isPremium);
        EXPECT_EQ(Saved(Item::GOLDEN_NAME) == Pass()->EndTime, isPremium);
        hand.Quit();
        hand.Pass(hand.Days(14));
        hand.Start();
    }
}

TEST_F(PassStory, PaidTwiceItOpensTheNextSeasonToo) {
    JoinWith(0);
    Simulation::Answer("buy", {SimulatedAnswer::Ending::Cancel});
    Pass()->BuyPremium();
    hand.Wait(1);
    Pass()->BuyPremium();
    hand.WaitUntil("the pass", [] { return Game::User->Bank->PayCount == 1; });
    hand.ReachMenu();
    EXPECT_TRUE(Pass()->IsPremiumActive);
    // Brings in the payment of the first, cancelled attempt straight from the store. The pass is
    // active by then, so the second payment can't open this season and is kept as one season owed.
    OutsideServices::All().store->Buy(UserBank::Position(4)->ProductId()); // which it has called refused
    hand.WaitUntil("the other one", [] { return Game::User->Bank->PayCount == 2; });
    EXPECT_EQ(Game::User->Settings->Get<int>(PassStartOperation::PremiumOwed), 1);
}

TEST_F(PassStory, AGameThatEndsAtTheActivationOpensNoSecondSeason) {
    JoinWith(0);
    // Cuts the game off at the moment it asks to delete the payment: the pass is active, but the
    // payment has not been cleared away. After the restart that leftover must not be taken for a
    // second purchase.
    Subscription watching = OperationWatch::Asked.Add(log, [&](const Operation& operation) {
        if (operation.Is<DeleteMetaPaymentOperation>()) hand.PullPlug();
    });
    Pass()->BuyPremium();
    hand.WaitUntil("the activation", [] { return Pass()->IsPremiumActive; });
    // Ended before the restart, so that the new run of the game may delete the payment
    // undisturbed.
    watching.End();
    hand.Kill();
    hand.Pass(hand.Days(14));
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(Game::User->Settings->Get<int>(PassStartOperation::PremiumOwed), 0);
}

TEST_F(PassStory, TheBuyersTeamGetsAGift) {
    hand.Wait(6); // until the server has heard of the level
    Game::User->Settings->WasCommunityJoinReward = true;
    hand.Tap("TeamsButton");
    hand.Tap("Team1/BtnJoin");
    hand.ReachMenu();
    const auto hasGiven = [&] {
        return StandInTeams(hand.Server()).RequireOf(Game::User->Uid()).Gifts["cafe"].Has(Game::User->Uid());
    };
    JoinWith(0);
    // Taking a free reward must not send a gift. To show that nothing happens a fixed minute is
    // waited; the real gift below is awaited for up to two.
    Pass()->TakeReward(Pass()->GetThresholdAt(0)->Regular);
    hand.Wait(60);
    EXPECT_FALSE(hasGiven());
    Pass()->GetPremium();
    hand.WaitUntil("the gift", hasGiven, 120);
}

TEST_F(PassStory, AnAdvertDoublesAReward) {
    hand.Quit();
    // The services are swapped while the game is not running, so that it starts with simulated
    // adverts.
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.WaitUntil(
        "an advert", [] { return RewardedAdvert::IsOffered(UserAdType::AD_BATTLE_PASS_DOUBLE); }, 120);
    JoinWith(12);
    const int spoons = Count(Item::BOOST_CHIP_REMOVE);
    OpenLadder();
    hand.Tap("Step1/Regular/GetButton");
    hand.WaitUntil("the offer", [] { return Hand::CanTap("TextRewardWindow/BtnDouble"); });
    hand.Wait(1); // it grows
    // A finger that just misses the button takes nothing.
    const Object* button = hand.FindAll("TextRewardWindow/BtnDouble").front();
    // With the button's centre as origin its edge is at 0.5 of its height, so 0.65 lies just
    // outside. On a button 100 high the tap falls 15 beyond the edge.
    hand.TapAt(Camera::Main().WorldToView(button->ToWorld({0, -0.65f * button->Size().y})));
    hand.Wait(1);
    hand.Tap("TextRewardWindow/BtnDouble");
    // The saved amount is awaited first: one spoon from the step and one from the advert. The
    // shown count is compared in the menu, when everything has landed.
    hand.WaitUntil("the second spoon", [&] { return Saved(Item::BOOST_CHIP_REMOVE) == spoons + 2; }, 60);
    hand.ReachMenu();
    EXPECT_EQ(Count(Item::BOOST_CHIP_REMOVE), spoons + 2);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(PassStory, AFullCashboxClosesTheSeasonForGood) {
    JoinWith(Pass()->TotalNeed() + 85);
    ASSERT_TRUE(Console::Run("pass_active true"));
    OpenLadder();
    EXPECT_EQ(hand.TextOf("CashboxView/Slider"), "80/120");
    // With the pass active and the box not yet full, it shows neither a button to open it nor a
    // lock.
    EXPECT_FALSE(hand.Sees("CashboxView/BtnOpen") || hand.Sees("CashboxView/LockAnimation"));
    hand.ReachMenu();

    ASSERT_TRUE(Console::Run("pass_score 1000"));
    OpenLadder();
    EXPECT_FALSE(hand.Sees("CashboxView/Slider"));
    const int coins = Count(Item::MONEY1);
    hand.Tap("CashboxView/BtnOpen");
    hand.WaitFor<ObjectRewardWindow>();
    EXPECT_EQ(Count(Item::MONEY1), coins);
    hand.ReachMenu();
    // The rewards nobody had collected are paid along with the box: 280 + 250 + 820 makes 1350
    // coins. They are counted in the menu, as the count has not moved yet when the reward window
    // opens.
    EXPECT_EQ(Count(Item::MONEY1), coins + 280 + 250 + 820) << "the box and both tracks";
    EXPECT_FALSE(hand.Sees("PassCafeIcon"));
    EXPECT_TRUE(IsAtRest());

    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    // The closed season must not come back after a restart.
    EXPECT_FALSE(Pass());
}

TEST_F(PassStory, ASeasonThatEndedMeanwhilePaysWhatWasReachedAndTheNextBegins) {
    JoinWith(12);
    ASSERT_TRUE(Console::Run("pass_active true"));
    const int season = Pass()->Id;
    hand.Quit();
    hand.Pass(Hand::Days(15));
    hand.Start();
    hand.ReachMenu();

    const int coins = Count(Item::MONEY1);
    hand.Tap("PassCafeIcon/Button");
    TapThroughTo<EventInfoWindow>();
    EXPECT_TRUE(hand.SeesText("the season is over"));
    hand.ReachMenu();
    // Rewards reached but never tapped are paid when the season is ended: 20 coins from the free
    // track and 60 from the golden one.
    EXPECT_EQ(Count(Item::MONEY1), coins + 20 + 60);

    ASSERT_TRUE(Pass());
    Pass()->StartEvent();
    // A different Id proves that a new season has begun, not that the old one was started again.
    // The golden track and the score don't carry over.
    EXPECT_NE(Pass()->Id, season);
    EXPECT_TRUE(Pass()->IsActive() && !Pass()->IsPremiumActive && Pass()->TotalProgress == 0);
}

TEST_F(PassStory, AClockThatIsSetAheadDoesNotEndTheSeason) {
    JoinWith(12);
    ASSERT_TRUE(Console::Run("pass_active true"));
    hand.SetOnline(false);
    // Only the device's clock moves here, and offline the game can't have the end confirmed. It
    // must ask for a connection instead of closing a season that is paid for.
    hand.SetClockAhead(Hand::Days(15));
    hand.ReachMenu();
    hand.Tap("PassCafeIcon/Button");
    hand.WaitFor<NoConnectionWindow>();
    hand.SetOnline(true);
    hand.Wait(15);
    hand.ReachMenu();
    EXPECT_TRUE(Pass()->IsActive() && Pass()->IsPremiumActive);
}

TEST_F(PassStory, WhoCannotHearWhetherTheSeasonIsOverIsTold) {
    JoinWith(12);
    // Moves time to one second past the end. If the season ends at 1000 and it is now 400, 601
    // seconds pass and it is 1001.
    hand.Pass(Pass()->EndTime + 1 - hand.Now());
    hand.Connection().Once(Mischief::Silent, "online");
    hand.Tap("PassCafeIcon/Button");
    hand.WaitFor<NoConnectionWindow>();
    hand.ReachMenu();
    hand.Wait(5); // until the game looks again
    hand.Tap("PassCafeIcon/Button");
    hand.WaitFor<TextRewardWindow>();
}

TEST_F(PassStory, ASeasonEndsAlsoWhereTheServerRefusesToSayWhetherItIsOver) {
    JoinWith(12);
    hand.Pass(Pass()->EndTime + 1 - hand.Now());
    // A refusal is an answer, unlike the silence in the story above. The season is ended here at
    // the first tap, without a word about the connection.
    hand.Connection().Unknown = {"online", "profile"};
    hand.Tap("PassCafeIcon/Button");
    hand.WaitFor<TextRewardWindow>();
}

TEST_F(PassStory, WhoIsAskedAboutAnotherSaveWhenTheSeasonEndsHearsOfNoLostConnection) {
    JoinWith(12);
    hand.PlayLevel();
    hand.Pass(Pass()->EndTime + 1 - hand.Now());
    hand.Give("Money1", 1); // that the other one lacks
    // The question about the season is answered with another save, so the choice between saves
    // comes up in the middle of ending it.
    hand.Connection().AnswerOnce(R"({"profile_changed":true,"remote_profile":{"level":9,"money":50}})",
                                 "online");
    hand.Tap("PassCafeIcon/Button");
    hand.WaitUntil("the choice", [] { return Hand::Sees("ChooseSaveWindow"); });
    // After the choice the next answer is merely late. A wait that still belonged to the first
    // question would wrongly report a lost connection within the second that follows.
    hand.Connection().Once(Mischief::Late, "online");
    hand.Tap("ChooseSaveWindow/CancelButton");
    hand.Wait(1);
    EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));
}

TEST_F(PassStory, ItsWindowSellsNothingOfASeasonThatHasEnded) {
    JoinWith(0);
    OpenLadder();
    EXPECT_TRUE(hand.CanTap("ActivatePassBtn"));
    // The ladder stays open while its season ends, so it has to withdraw the offer by itself. A
    // golden cell must then no longer invite to activate the pass.
    EndSeason();
    EXPECT_FALSE(hand.Sees("ActivatePassBtn"));
    hand.Tap("Step0/Premium/Cell");
    EXPECT_FALSE(hand.SeesText("Activate"));
}

TEST_F(PassStory, ALostLevelSellsNothingOfASeasonThatHasEnded) {
    JoinWith(0);
    hand.EnterLevel();
    hand.RunOutOfMoves();
    hand.WaitUntil("the pass", [] { return Hand::CanTap("CafePassPanel/BuyButton"); });
    ASSERT_TRUE(Console::Run(Format("pass_endtime {}", GameTime::Now() + 60)));
    // From 60 seconds the label has to run down to 57, which shows that the timer follows the new
    // end time and is really counting.
    hand.WaitUntil("the time left", [] { return Hand::TextOf("CafePassPanel/TimerText") == "57s"; });
    EndSeason();
    EXPECT_FALSE(hand.Sees("CafePassPanel"));
    // The offer of moves must outlive the pass panel, or the player would be stuck in a level
    // without moves.
    EXPECT_TRUE(hand.CanTap("BtnTryAgain"));
}

TEST_F(PassStory, TheBuyWindowGoesWithTheSeason) {
    JoinWith(0);
    OpenLadder();
    hand.Tap("Step0/Premium/Cell");
    hand.WaitFor<BuyCafePassWindow>();
    ASSERT_TRUE(Console::Run(Format("pass_endtime {}", GameTime::Now() + 3)));
    // When the season ends the buy window closes by itself and the ladder beneath it comes back.
    hand.WaitFor<PassCafeWindow>(5);
    EXPECT_FALSE(Pass()->IsAvailable());
}

TEST_F(PassStory, BoxesOfCardsTellTheirChancesBeforeAnythingIsPaid) {
    // Joins the three labels with a space after each, which is why the expected texts end in one.
    const auto chances = [] {
        std::string told;
        for (const char* stars : {"Chance1", "Chance2", "Chance3"}) told += Hand::TextOf(stars) + " ";
        return told;
    };
    JoinWith(0);
    OpenLadder();
    hand.Tap("Step0/Premium/Cell");
    hand.WaitFor<BuyCafePassWindow>();
    EXPECT_EQ(chances(), "60% 30% 10% ");
    hand.Back();
    hand.WaitFor<PassCafeWindow>();

    // A newer table, whose weights aren't percentages.
    Game::Static->Items->Get("card_coll_box")->GenerationProbability = {{1, 5}, {2, 2}, {3, 1}};
    hand.Tap("Step10/Regular/Cell");
    hand.Wait(0.5);
    EXPECT_EQ(chances(), "62.5% 25% 12.5% ");

    hand.ReachMenu();
    hand.EnterLevel();
    hand.RunOutOfMoves();
    hand.WaitFor<TryAgainWindow>(); // it sells the pass, too
    EXPECT_EQ(chances(), "62.5% 25% 12.5% ");
}

TEST_F(PassStory, ACountBelowZeroDoesNotHoldUpTheFinale) {
    // A score below zero must still let the level's end run to its finish, with nothing left
    // pending.
    JoinWith(-1);
    hand.PlayLevel();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(PassStory, TheBarRunsThroughStepsIntoTheCashbox) {
    JoinWith(Pass()->TotalNeed() - 50);
    PassCafeProgressBar* bar = OpenLadder()->ProgressBar;
    // Of the 97 points 50 complete the steps and 47 go on into the cashbox. Those fill one stretch
    // of 40 and leave 7, hence the label 7/40.
    const Promise<> filled = bar->AnimateProgress(50 + 47, Promise<>::Resolved());
    hand.WaitUntil("the bar", [&] { return filled.IsResolved(); });
    EXPECT_EQ(hand.TextOf("PassBar/Label"), "7/40");
    EXPECT_TRUE(hand.Sees("PassBar/ItemCountView"));
    EXPECT_FALSE(hand.Sees("PassBar/Circle"));
}
} // namespace
