#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedAdverts.h"
#include "engine/device/Simulation.h"
#include "engine/time/Streams.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "net/IServiceProvider.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PaymentOperations.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferCollect.h"
#include "offers/kinds/UserOfferInviteFriends.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "profile/adverts/UserAds.h"
#include "profile/rewards/UserMarathonChests.h"
#include "standin/InProcessTransport.h"
#include "standin/StandInOffers.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/tutorials/StartWindowTutors.h"
#include "ui/windows/offers/OfferInviteFriendsWindow.h"
#include "ui/windows/offers/OfferNoAdsWindow.h"
#include "ui/windows/offers/collect/CollectOfferEnterWindow.h"
#include "ui/windows/offers/collect/CollectOfferRewardWindow.h"
#include "ui/windows/offers/marathon/MarathonChestsWindow.h"
#include "ui/windows/offers/moneybox/OfferMoneyBoxCoinWindow.h"
#include "ui/windows/offers/packs/OfferStarterKitWindow.h"
#include "ui/windows/offers/packs/OneTimeOfferWindow.h"
#include "ui/windows/offers/team/OfferTeamWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/teams/events/CommunityEventEnterWindow.h"

namespace {
class OfferStory : public StoryTest {
protected:
    // The menu is reached a second time so that whatever the new offer sets off has settled before
    // the baseline is taken. Coins won in levels played later count as gained unless the story
    // sets _coins anew.
    void StartWith(const char* type, int level = 5) {
        hand.StartAt(level);
        hand.ReachMenu();
        hand.Offer(type);
        hand.ReachMenu();
        _coins = Saved(Item::MONEY1);
    }
    /// Starts at a level at which adverts come, with the offer that ends them.
    void StartWithAdverts() {
        hand.SkipTo(60);
        // The simulated services have to be in place before Start, so that the game comes up with
        // them.
        OutsideServices::Simulate();
        hand.Start();
        hand.ReachMenu();
        hand.Offer("noads");
        hand.ReachMenu();
    }
    /// Once all has come to rest.
    int CoinsGained() {
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
        return Saved(Item::MONEY1) - _coins;
    }
    // Null when the player has no offer of that kind, which the money box story uses to show that
    // no second box came. Callers that dereference it must have given the offer first.
    template <class T>
    static T* The() {
        return Game::User->Offers->GetByType<T>();
    }

    // Saved coins at the baseline. CoinsGained does not move it, so repeated calls in one story
    // give running totals.
    int _coins = 0;
};
} // namespace

TEST_F(OfferStory, TheStarterKitPopsUpOnceAndIsBoughtFromItsIcon) {
    StartWith("sp");
    hand.Quit();
    hand.Start();
    hand.Tap("OfferStarterKitWindow/Close");
    hand.ReachMenu();
    hand.Quit();
    hand.Start();
    hand.Wait(3);
    // Nothing was closed since this third start, so being at rest after three seconds shows that
    // the window did not pop up again.
    EXPECT_TRUE(IsAtRest());

    hand.Tap("OfferStarterKitHUDIcon/Button");
    // The first tap on the button meets a cancelled purchase and the second a normal one. The 2000
    // coins therefore also show that cancelling leaves the pack on sale and pays nothing.
    Simulation::Answer("buy", {SimulatedAnswer::Ending::Cancel});
    hand.Tap("OfferStarterKitWindow/BtnBuy");
    hand.Tap("OfferStarterKitWindow/BtnBuy");
    hand.WaitFor<TextRewardWindow>();
    EXPECT_EQ(CoinsGained(), 2000);
    EXPECT_FALSE(hand.Sees("OfferStarterKitHUDIcon"));
}

TEST_F(OfferStory, AnOfferThatArrivesInTheMenuIntroducesItselfAfterTheNextLevel) {
    StartWith("sp");
    EXPECT_FALSE(log->Has("Current window: OfferStarterKitWindow"));
    hand.PlayLevel();
    EXPECT_TRUE(log->Has("Current window: OfferStarterKitWindow"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(OfferStory, AnOfferThatWasLookedAtDoesNotComeByItselfAfterTheNextLevel) {
    StartWith("ladder", 40);
    hand.Tap("LadderOfferHUDIcon/Button");
    hand.ReachMenu();
    // The tap on the icon has already logged this window, so without clearing the check below
    // would find the old line.
    log->lines.clear();
    hand.PlayLevel();
    EXPECT_FALSE(log->Has("Current window: LadderOfferWindow"));
}

TEST_F(OfferStory, WhoTapsAtWhatAnOfferHasCoveredBuysNothing) {
    StartWith("sp");
    hand.Quit();
    hand.Start();
    hand.WaitUntil("the offer", [] { return Hand::Sees("OfferStarterKitWindow/BtnBuy"); });
    const Object& button = *Hand::FindAll("OfferStarterKitWindow/BtnBuy").front();
    // Fifteen taps a tenth of a second apart cover the first second and a half after the button
    // appears. None of them may buy, and the window must still be open afterwards.
    for (int tap = 0; tap < 15; ++tap) {
        Hand::TapNow(button);
        hand.Wait(0.1);
    }
    hand.Wait(2);
    EXPECT_EQ(Saved(Item::MONEY1), _coins);
    EXPECT_TRUE(Game::Windows->GetOpenWindow<OfferStarterKitWindow>());
}

TEST_F(OfferStory, WhatPopsUpWaitsForASlowStoreAndForEachOther) {
    StartWith("sp", 33);
    hand.Offer("to");
    hand.Quit();
    OutsideServices::Simulate();
    // The store takes five seconds to start, which holds back the windows that depend on it and
    // gives two waiting offers the chance to come up together.
    Simulation::Answer("store start", {.delay = 5});
    hand.Start();
    std::size_t most = 0;
    // Looking in every frame catches even a brief overlap that a check at the end would miss. A
    // highest count of 1 means that a window did open and that no two were open in the same frame.
    Streams::EveryFrame(
        log, [&] { most = std::max(most, static_cast<std::size_t>(Game::Windows->OpenedWindowsCount())); });
    hand.WaitFor<OfferStarterKitWindow>();
    hand.Back();
    hand.WaitFor<OfferTeamWindow>();
    EXPECT_EQ(most, 1u);
}

TEST_F(OfferStory, ANewcomerIsShownTheStarterKitBeforeTutorialsKeepItBack) {
    hand.StartAt(4);
    hand.ReachMenu();
    bool wasShown = false;
    // Watched in every frame, because PlayLevel goes on past the windows it meets and none may be
    // left to see once the loop ends.
    Streams::EveryFrame(
        log, [&] { wasShown |= Game::Windows->GetOpenWindow<OfferStarterKitWindow>() != nullptr; });
    while (Game::User->Level() < ChoosePowerUpTutor::FirstLevel()) hand.PlayLevel();
    EXPECT_TRUE(wasShown);
}

TEST_F(OfferStory, AnOfferThatRunsOutTakesItsWindowAndIconAlong) {
    StartWith("sp");
    hand.Tap("OfferStarterKitHUDIcon/Button");
    hand.WaitFor<OfferStarterKitWindow>();
    // Time runs out while the window is open, so both the window and the icon have to go without a
    // tap from the player.
    hand.Pass(hand.Days(2));
    hand.Wait(3);
    EXPECT_FALSE(hand.Sees("OfferStarterKitWindow"));
    EXPECT_FALSE(hand.Sees("OfferStarterKitHUDIcon"));

    hand.Quit();
    StartWith("pb2");
    // The money box shows its icon only after a level has been played, so the level comes before
    // the tap.
    hand.PlayLevel();
    hand.Tap("OfferMoneyBoxHUDIcon/Button");
    hand.WaitFor<OfferMoneyBoxCoinWindow>();
    hand.Pass(hand.Days(7));
    hand.Wait(3);
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
}

TEST_F(OfferStory, AnOfferThatEndsUnderTheFingerIsStillSold) {
    StartWith("sp");
    hand.Tap("OfferStarterKitHUDIcon/Button");
    hand.WaitUntil("the button", [] { return Hand::CanTap("OfferStarterKitWindow/BtnBuy"); });
    // The finger goes down while the pack is on sale, the offer's time is ended 0.1 seconds later,
    // and the finger lifts after another 1.5. The press began in time, so the purchase must go
    // through and pay its 2000 coins.
    Pointer::Press(*Hand::PointOn(*Hand::FindAll("OfferStarterKitWindow/BtnBuy").front()));
    hand.Wait(0.1);
    The<UserOfferStarterKit>()->ForceOfferEndByTime(false);
    hand.Wait(1.5);
    Pointer::Release();
    hand.WaitFor<TextRewardWindow>();
    EXPECT_EQ(CoinsGained(), 2000);
}

TEST_F(OfferStory, AnOfferThatTheServerTakesBackTakesItsWindowAlong) {
    hand.StartAt(5);
    hand.ReachMenu();
    for (const auto& [type, icon] : {std::pair{"ladder", "LadderOfferHUDIcon/Button"},
                                     {"collect", "ProgressOfferCollect/Button"},
                                     {"noads", "OfferNoAdvHUDIcon/Button"}}) {
        SCOPED_TRACE(type);
        hand.Offer(type);
        hand.ReachMenu();
        hand.Tap(icon);
        hand.Wait(2);
        EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 1);
        // "tm" is the moment at which an offer ends, as the ladder records further down show with
        // an hour from now. A value of 1 lies far in the past, so the update takes the offer back
        // at once.
        Game::User->Offers->Update({{Game::User->Offers->GetByType(type)->Id, Json::Map{{"tm", 1}}}});
        hand.Wait(2);
        EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
    }
}

TEST_F(OfferStory, TheServerRemembersAnOfferThatBeganRightBeforeASuddenEnd) {
    hand.StartAt(12);
    Hand::ReachMenu();
    hand.Offer("eg");
    // No waiting between the offer and the kill: the start of the offer must reach the server's
    // saved profile although the game had no quiet moment to send it.
    hand.Kill();
    hand.Start();
    const StandInAccount* account = hand.Server().Accounts.Find(Game::User->Uid());
    EXPECT_TRUE(Json::Parse(WriteJson(account->Saved))["offers"]["runs"]["eg"]);
}

TEST_F(OfferStory, AnOfferThatBeganWhileTheClockWasAheadIsGoneAfterALevel) {
    hand.SkipTo(5);
    // The clock is put sixty days ahead before the offer begins and back by the same amount after
    // the profile was sent. The saved start then lies two months in the future, and a played level
    // must clear the offer away.
    hand.Pass(hand.Days(60));
    StartWith("sp");
    hand.Wait(10); // the profile goes out
    ASSERT_TRUE(hand.Sees("OfferStarterKitHUDIcon"));
    hand.Quit();
    hand.Pass(-hand.Days(60));
    hand.Start();
    hand.PlayLevel();
    hand.Wait(10);
    hand.ReachMenu();
    EXPECT_FALSE(hand.Sees("OfferStarterKitHUDIcon"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(OfferStory, AnOfferIsThereAlsoAfterALoadThatBeganWithAWrongClock) {
    hand.IsInPage = true; // it loads within a second
    hand.StartAt(30);
    hand.ReachMenu();
    hand.Offer("ladder");
    // Five rounds reload 0, 0.2, 0.4, 0.6 and 0.8 seconds after the clock was put wrong, so that
    // the load falls on different points within a second. Each round first sets the clock right
    // and waits, so that no round inherits the error of the one before.
    for (int tenths = 0; tenths < 10; tenths += 2) { // of a second, after the clock's tick
        hand.SetClockAhead(0);
        hand.Wait(30);
        hand.SetClockAhead(Hand::Days(16));
        hand.Wait(tenths / 10.0);
        Game::Reload(true, true);
        hand.ReachMenu();
        EXPECT_TRUE(Hand::Sees("LadderOfferHUDIcon")) << tenths;
    }
}

TEST_F(OfferStory, AnOfferComesBackWhenTheServerSetsTheClockRightAfterTheLoad) {
    hand.StartAt(30);
    hand.ReachMenu();
    hand.Offer("ladder");
    hand.Wait(30);
    hand.SetClockAhead(Hand::Days(16));
    // Offline, the server cannot correct the clock during the load, and sixteen days ahead the
    // ladder counts as over. Once the connection returns, the icon must come back without another
    // reload.
    hand.SetOnline(false);
    Game::Reload(true, true);
    hand.ReachMenu();
    EXPECT_FALSE(Hand::Sees("LadderOfferHUDIcon"));
    hand.SetOnline(true);
    hand.WaitUntil("the offer", [] { return Hand::Sees("LadderOfferHUDIcon"); });
}

TEST_F(OfferStory, AfterLostLevelsOnePackIsRefusedAndTheOtherBought) {
    StartWith("cp");
    hand.Offer("eg");
    hand.EnterLevel();
    hand.LoseLevel();
    hand.WaitFor<OfferChiefPackWindow>();
    hand.Back();
    // Refusing asks for confirmation. "No" must lead back to a window whose refuse button still
    // works, and "Yes" ends the matter without a purchase.
    hand.Tap("BtnRefuse");
    hand.Tap("OfferChiefPackRefuseWindow/BtnNo");
    hand.Tap("BtnRefuse");
    hand.Tap("OfferChiefPackRefuseWindow/BtnYes");
    EXPECT_EQ(CoinsGained(), 0);

    hand.Quit();
    hand.Start();
    hand.ReachMenu();
    hand.EnterLevel();
    hand.LoseLevel();
    // The chief pack was refused before the restart, so the next lost level brings the other pack.
    // Its 1600 coins are counted from the same baseline, as the refusal changed nothing.
    hand.Tap("OfferElectroWindow/BtnBuy");
    EXPECT_EQ(CoinsGained(), 1600);
}

TEST_F(OfferStory, TheLadderIsClimbedRoundItsEnd) {
    StartWith("ladder");
    hand.Tap("LadderOfferHUDIcon/Button");
    hand.Wait(2);
    // The last button belongs to a step that is not yet reached, so tapping it must give nothing.
    hand.Tap(hand.FindAll("LadderOfferWindow/BtnTake").back());
    EXPECT_EQ(Saved(Item::MONEY1), _coins);
    for (int step = 0; step < 8; ++step) {
        // Three buttons must be there before each of the eight taps, also after the ladder has
        // gone round its end.
        ASSERT_EQ(hand.FindAll("LadderOfferWindow/BtnTake").size(), 3) << step;
        hand.Tap(hand.FindAll("LadderOfferWindow/BtnTake").front());
        hand.Wait(4);
    }
    // The sum is 6100 coins for the eight steps together.
    EXPECT_EQ(CoinsGained(), 50 + 1000 + 250 + 200 + 3000 + 600 + 1000);
}

TEST_F(OfferStory, ALadderShorterThanItsWindowShowsTheStepsThatItHas) {
    hand.StartAt(5);
    hand.ReachMenu();
    // A return index beyond the ladder, such as 9, lets it end: two steps show 2, 1 and then 0
    // buttons. With two steps and index 2, the second step comes back after each tap, giving 2, 1,
    // 1, 1. Index 1 goes back to the start, so two buttons stay in view.
    const struct {
        int steps, returnIndex;
        std::vector<std::size_t> shown; ///< before each tap, and after the last
    } ladders[] = {{1, 9, {1, 0}}, {2, 9, {2, 1, 0}}, {2, 2, {2, 1, 1, 1}}, {2, 1, {2, 2, 2, 2}}};
    // Raised before each use, so the ladders get 901 to 904 and none is mistaken for the one
    // before.
    int id = 900;
    for (const auto& [steps, returnIndex, shown] : ladders) {
        SCOPED_TRACE(testing::PrintToString(shown));
        Json record = Json::Map{{"type", "ladder"},
                                {"tm", hand.Now() + Hand::Hours(1)},
                                {"return_idx", returnIndex},
                                {"availible_item_id", 0}};
        for (int step = 1; step <= steps; ++step)
            record.MakeMap()["th"].Set(std::to_string(step), Json::Parse(R"({"items":[{"id":1,"cnt":10}]})"));
        // The same record goes into the remote data and into the running offers under one id, so
        // that both hold the same ladder.
        Game::ServiceProvider->Data()->GetRemote().GetOffers()[++id] = record;
        Game::User->Offers->Update({{id, record}});
        hand.ReachMenu();
        _coins = Saved(Item::MONEY1);

        hand.Tap("LadderOfferHUDIcon/Button");
        for (std::size_t taken = 0; taken < shown.size(); ++taken) {
            hand.Wait(3);
            const auto buttons = hand.FindAll("LadderOfferWindow/BtnTake");
            ASSERT_EQ(buttons.size(), shown[taken]);
            // The last entry of shown is only looked at. There is one tap fewer than entries, each
            // worth 10 coins, so {2, 1, 1, 1} means three taps and 30 coins.
            if (taken + 1 < shown.size()) hand.Tap(buttons.front());
        }
        EXPECT_EQ(CoinsGained(), 10 * (std::ssize(shown) - 1));
        // Ends this ladder before the next one is made, so that the icon tapped in the next round
        // belongs to the new one.
        Game::User->Offers->Update({{id, Json::Map{{"tm", 1}}}});
    }
}

TEST_F(OfferStory, AFreeStepIsTakenTogetherWithItsItemsOrNotAtAll) {
    StartWith("ladder");
    // Pulls the plug at the very moment the game asks for the drop, which is the point where the
    // step could be marked as taken without its items, or the items given without the step.
    OperationWatch::Asked.Add(Game::ServiceProvider.Get(), [&](const Operation& operation) {
        if (operation.Is<AddServerDropOperation>()) hand.PullPlug();
    });
    for (int run = 0; run < 2; ++run) {
        hand.Tap("LadderOfferHUDIcon/Button");
        hand.Wait(2);
        hand.Tap(hand.FindAll("LadderOfferWindow/BtnTake").front());
        hand.Kill();
        hand.Start();
        hand.ReachMenu();
    }
    // Both runs tap the front button, yet together they may bring only 50 coins: the interruption
    // must neither lose the step's items nor pay them twice.
    EXPECT_EQ(CoinsGained(), 50);
}

TEST_F(OfferStory, WhileTheStoreIsAskedNoOtherPackOfTheWindowIsBought) {
    hand.StartAt(33);
    hand.ReachMenu();
    const struct {
        const char *type, *icon, *first, *second;
    } offers[] = {{"to", "OfferTeamHUDIcon/Button", "Pack1/BtnBuy", "Pack2/BtnBuy"},
                  {"noads", "OfferNoAdvHUDIcon/Button", "BtnWithReward", "BtnPlain"}};
    // Two seconds of delay keep the first purchase pending while the other taps land. The answer
    // has to stay in force, since both offers in the loop are bought.
    Simulation::AlwaysAnswer("buy", {.delay = 2});
    for (const auto& [type, icon, first, second] : offers) {
        hand.Offer(type);
        hand.ReachMenu();
        // Read anew for each offer, because the count goes on from the purchase before.
        const int purchases = Game::User->Bank->PayCount;
        hand.Tap(icon);
        hand.Tap(first);
        // These taps hit both buttons at once, the one already in use and the other pack. The pay
        // count may rise by one in all.
        for (const char* button : {first, second}) hand.TapNow(*hand.FindAll(button).at(0));
        hand.ReachMenu();
        EXPECT_EQ(Game::User->Bank->PayCount, purchases + 1) << type;
    }
}

TEST_F(OfferStory, AMoneyBoxWhoseEntranceBreaksOffIsSeenAllTheSame) {
    StartWith("pb2");
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(2);
    hand.Tap("BtnContinueBig");
    hand.WaitUntil("the box", [] { return Hand::Sees("CoinBox"); });
    // The box is destroyed in the middle of its flight, so whatever waits for its arrival has to
    // be released in another way. The icon must still appear and nothing may stay locked.
    hand.FindAll("CoinBox").front()->Destroy();
    hand.ReachMenu();
    EXPECT_TRUE(hand.CanTap("OfferMoneyBoxHUDIcon/Button"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(OfferStory, TheMoneyBoxIsWorthItsPriceFromTheFirstAndNoOtherComesWithinTheWeek) {
    StartWith("pb2");
    EXPECT_FALSE(hand.Sees("OfferMoneyBoxHUDIcon"));
    hand.PlayLevel();
    EXPECT_TRUE(log->Has("OfferMoneyBoxCoinWindow"));
    // Remembered now, since the box must later pay exactly what it held here.
    const int inside = The<UserOfferMoneyBox>()->Count;
    EXPECT_GE(inside, 1800);
    hand.Quit();
    hand.Start();
    hand.Wait(3);
    EXPECT_FALSE(Game::Windows->GetOpenWindow<OfferMoneyBoxCoinWindow>()) << "it comes by itself only once";
    hand.ReachMenu();
    // The level played since StartWith may have earned coins, so the baseline is taken again
    // before the purchase.
    _coins = Saved(Item::MONEY1);

    hand.Tap("OfferMoneyBoxHUDIcon/Button");
    hand.WaitFor<OfferMoneyBoxCoinWindow>();
    hand.SetOnline(false);
    hand.Wait(1);
    EXPECT_FALSE(hand.CanTap("BuyBtn"));
    hand.SetOnline(true);
    hand.WaitUntil("the connection", [] { return Hand::CanTap("BuyBtn"); });
    EXPECT_TRUE(hand.Sees("OfferMoneyBoxWindow/Clock"));
    hand.Tap("BuyBtn");
    hand.Wait(2);
    // The purchase has gone through, but the coins stay out of the count until the player taps the
    // box.
    EXPECT_EQ(Count(Item::MONEY1), _coins) << "not before it bursts";
    for (const char* part : {"OfferMoneyBoxWindow/Clock", "OfferMoneyBoxWindow/BuyBtn"})
        EXPECT_FALSE(hand.Sees(part)) << part << ", though it is paid for";
    hand.Tap("MoneyboxBtn");
    EXPECT_FALSE(hand.Sees("OfferMoneyBoxWindow/Clock")) << "the coins lie there";
    hand.WaitFor<TextRewardWindow>();
    EXPECT_EQ(CoinsGained(), inside);
    // Six days are still within the week, so neither a played level nor two minutes of waiting may
    // bring another box.
    hand.Pass(Hand::Days(6));
    hand.PlayLevel();
    hand.Wait(120);
    EXPECT_FALSE(The<UserOfferMoneyBox>());
}

TEST_F(OfferStory, CollectedChipsPayEveryStepThatTheyFill) {
    StartWith("collect");
    // One short of the 60 chips that the keypad story below pays out, so the chips of the next
    // level are enough to fill a step.
    Game::ServiceProvider->Data()->GetRemote().GetOffers()[The<UserOfferCollectBase>()->Id].Set("c", 59);
    hand.Tap("ProgressOfferCollect/Button");
    hand.Tap("CollectOfferEnterWindow/BtnEnter");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    // The lives come from entering the offer, before any step is filled.
    EXPECT_GT(Saved(Item::ETERNAL_LIVES), 0);

    const int rockets = Saved(Item::BOMB_LINEBOMB);
    hand.PlayLevel();
    EXPECT_GE(The<UserOfferCollectBase>()->CurrentThresholdId(), 2);
    EXPECT_EQ(Saved(Item::BOMB_LINEBOMB), rockets + 1);
    EXPECT_TRUE(IsAtRest());
    hand.Tap("ProgressOfferCollect/Button");
    hand.WaitFor<CollectOfferRewardWindow>();
    hand.Wait(1);
    // The swipe starts and ends on the rewards. It must count as scrolling and not as a tap that
    // opens a hint.
    hand.Swipe({0.6f, 0.35f}, {0.6f, 0.55f});
    EXPECT_FALSE(hand.Sees("ItemsHint") || hand.Sees("TextHint")) << "who scrolls asks nothing";
}

TEST_F(OfferStory, TheBerriesBarRisesWhileCoinsStillFlyToTheMoneyBox) {
    StartWith("pb2");
    hand.Offer("collect");
    hand.PlayLevel();
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(2);
    hand.Tap("BtnContinueBig");
    // The amount is already collected here while the bar still has to catch up. The " /" closes
    // the number, so that waiting for "1 /" is not satisfied by a bar that reads "12 / 60".
    const std::string risen = std::to_string(The<UserOfferCollectBase>()->GetCurrentCollected()) + " /";
    hand.WaitUntil("the risen bar", [&] {
        return Hand::Sees("ProgressOfferCollect/Bar") &&
               Hand::TextOf("ProgressOfferCollect/Bar").starts_with(risen);
    });
    // The lock is still held when the bar has risen, which proves that the bar does not wait for
    // the coins to land.
    EXPECT_TRUE(Game::Locker->IsLockedByKey("AfterLevelLock")) << "until the coins have landed";
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(OfferStory, WhoeverClosesTheInvitationToCollectGetsTheGiftThatItShows) {
    for (const char* way : {"Close", "back key", "end of the offer", "reload"}) {
        SCOPED_TRACE(way);
        hand.StartAt(13);
        hand.ReachMenu();
        hand.Offer("collect");
        hand.Tap("ProgressOfferCollect/Button");
        hand.WaitFor<CollectOfferEnterWindow>();
        ASSERT_TRUE(hand.Sees("CollectOfferEnterWindow/StartReward"));
        // Compared as string_view, since == on two const char* would compare addresses. The two
        // ways of the player bring the gift, while the end of the offer and the reload close the
        // window without it.
        const bool isClosedByPlayer = std::string_view(way) == "Close" || std::string_view(way) == "back key";
        if (std::string_view(way) == "Close")
            hand.Tap("CollectOfferEnterWindow/Close");
        else if (isClosedByPlayer)
            hand.Back();
        else if (std::string_view(way) == "reload")
            Game::Reload(false, false);
        else
            Game::User->Offers->Update({{The<UserOfferCollectBase>()->Id, Json::Map{{"tm", 1}}}});
        if (isClosedByPlayer) hand.WaitFor<TextRewardWindow>();
        hand.Wait(3);
        hand.WaitUntilEntered();
        // Checks both directions: lives must be there after the player closed the window and must
        // be missing after the other two ways.
        EXPECT_EQ(Saved(Item::ETERNAL_LIVES) > 0, isClosedByPlayer);
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
        hand.Quit();
        // The profile has to be forgotten, or lives from an earlier round would still count in the
        // next one.
        hand.ForgetAllButServer();
    }
}

TEST_F(OfferStory, WithTheKeypadsStarDownCollectedChipsPayWithoutWindows) {
    StartWith("collect");
    Game::ServiceProvider->Data()->GetRemote().GetOffers()[The<UserOfferCollectBase>()->Id].Set("c", 60);
    // The running offer and the remote record are both set to 60, so that they agree when the
    // chips are paid out.
    The<UserOfferCollectBase>()->Count = 60;
    Keyboard::Hold(Key::KeypadMultiply, true);
    // Called directly, so that the icon acts as it does after a drop, without a level that would
    // add chips or coins. All 60 chips must be used up and 50 coins paid, with no window left
    // open.
    OffersController::GetOfferIcon(The<UserOfferCollectBase>())->AfterDrop();
    hand.Wait(5);
    EXPECT_TRUE(IsAtRest());
    EXPECT_EQ(The<UserOfferCollectBase>()->GetUsedAmount(), 60);
    EXPECT_EQ(CoinsGained(), 50);
}

TEST_F(OfferStory, ATeamPackIsBoughtAndSoldOut) {
    StartWith("to");
    hand.Tap("OfferTeamHUDIcon/Button");
    hand.Tap("Pack2/BtnBuy");
    EXPECT_EQ(CoinsGained(), 2500);
    hand.Tap("OfferTeamHUDIcon/Button");
    // The limit shows up with some delay, so up to 120 is allowed here. Buying the second pack
    // must leave the first on sale.
    hand.WaitUntil("the new limit", [] { return Hand::Sees("Pack2/SoldOut"); }, 120);
    EXPECT_FALSE(hand.Sees("Pack1/SoldOut"));
}

TEST_F(OfferStory, AShareSheetThatNeverAnswersLeavesNoSpinner) {
    StartWith("frnd");
    OutsideServices::Simulate();
    Simulation::Answer("share", {SimulatedAnswer::Ending::Never});
    hand.Tap("FriendsInviteOfferIcon/Button");
    hand.Tap("BtnInvite");
    // No answer will come from the share sheet, so the menu has to free itself with time. The play
    // button must then accept taps again.
    hand.Wait(12);
    hand.ReachMenu();
    EXPECT_TRUE(hand.CanTap("BtnPlay"));
}

TEST_F(OfferStory, AnInvitedFriendComesAndBringsAPresent) {
    StartWith("frnd");
    OutsideServices::Simulate();
    hand.Tap("FriendsInviteOfferIcon/Button");
    hand.Tap("BtnInvite");
    hand.ReachMenu();
    for (int visit = 0; visit < 2; ++visit) {
        hand.Quit();
        hand.Pass(hand.Minutes(5));
        // Launch and the wait for entry are separate steps here, so that the lost answer is
        // arranged before the game asks for it.
        hand.Launch();
        if (visit == 1) hand.Connection().Once(Mischief::LosingAnswer, "info_server"); // with the news
        hand.WaitUntilEntered();
        hand.Wait(15); // until the next try to connect
        hand.ReachMenu();
    }
    EXPECT_TRUE(The<UserOfferInviteFriends>()->HasReward());
    hand.Tap("FriendsInviteOfferIcon/Button");
    hand.ReachMenu();
    // One friend counts once, although the answer that told of the friend was lost on the way.
    EXPECT_EQ(The<UserOfferInviteFriends>()->Progress, 1);
    EXPECT_GT(Saved(Item::ETERNAL_LIVES), 0);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(OfferStory, AnOpenInvitationPaysForTheFriendWhoComesAndGoesWithItsOffer) {
    StartWith("frnd3");
    OutsideServices::Simulate();
    hand.Tap("FriendsInviteOfferIcon/Button");
    hand.Tap("BtnInvite");
    hand.Wait(10); // the journal goes out
    hand.LeaveFor(hand.Minutes(5));
    hand.WaitUntil("the present", [&] { return Saved(Item::MONEY1) == _coins + 200; });
    // Taps near the lower edge carry the player past the reward, until the invitation shows one of
    // three friends.
    while (!hand.SeesText("1/3")) {
        hand.Wait(1);
        hand.TapAt({0.5f, 0.97f});
    }
    hand.WaitFor<OfferInviteFriendsWindow>();
    // Five days end the offer while its window is open, so the window must close by itself. The
    // 200 coins already paid must stay, and no more may follow.
    hand.Pass(hand.Days(5));
    hand.Wait(2);
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
    EXPECT_EQ(CoinsGained(), 200);
}

TEST_F(OfferStory, ThreeFriendsBringTheBigPresentAndEndTheirOffer) {
    StartWith("frnd3");
    OutsideServices::Simulate();
    for (int invitation = 0; invitation < 3; ++invitation) {
        hand.Tap("FriendsInviteOfferIcon/Button");
        hand.Tap("BtnInvite");
        hand.ReachMenu();
    }
    hand.Wait(10); // the journal goes out
    hand.Quit();
    hand.Pass(hand.Minutes(5));
    hand.Start();
    hand.ReachMenu();
    // The presents may be handed out by themselves or wait behind the icon, and the story accepts
    // both. Three friends at 200 coins and the big present of 1000 make 1600.
    if (hand.Sees("FriendsInviteOfferIcon")) hand.Tap("FriendsInviteOfferIcon/Button");
    EXPECT_EQ(CoinsGained(), 3 * 200 + 1000);
    EXPECT_FALSE(hand.Sees("FriendsInviteOfferIcon"));
}

TEST_F(OfferStory, AnAdvertFollowsALevelUntilItIsBoughtAway) {
    hand.SkipTo(33);
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel(); // the server has adverts once it has heard how far the player is
    hand.Offer("noads");
    hand.WaitUntil(
        "an advert",
        [] { return Game::AdvertisingController->IsAdvertAvailable(UserAdType::AD_INTERSTITIAL_LEVEL_WIN); },
        120);
    // Ours never opens its window by itself; another server's may.
    Game::ServiceProvider->Data()->GetRemote().GetOffers()[The<UserOfferNoAds>()->Id].Set("day_show", 1);
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(2);
    hand.Tap("BtnContinue"); // beside the advert that doubles the coins
    hand.WaitFor<OfferNoAdsWindow>();
    EXPECT_EQ(Count("Star"), Saved("Star")) << "it covers the star on its way";
    hand.ReachMenu();
    const std::int64_t seen = Game::User->Settings->InterstitialShowLastTime;
    EXPECT_GT(seen, 0);

    // This story does not use StartWith, so it takes its own baseline right before the purchase.
    _coins = Saved(Item::MONEY1);
    hand.Tap("OfferNoAdvHUDIcon/Button");
    hand.Tap("BtnWithReward");
    EXPECT_EQ(CoinsGained(), 4500);
    hand.Pass(hand.Hours(1));
    hand.PlayLevel();
    // The time of the last advert is unchanged after another hour and another level, which shows
    // that no advert was recorded since the purchase.
    EXPECT_EQ(Game::User->Settings->InterstitialShowLastTime.Get(), seen);
    EXPECT_FALSE(hand.Sees("OfferNoAdvHUDIcon"));
}

TEST_F(OfferStory, NobodyPaysForTheEndOfAdvertsThatHaveJustEnded) {
    StartWith("noads");
    hand.Tap("OfferNoAdvHUDIcon/Button");
    hand.WaitUntil("the price", [] { return Hand::CanTap("BtnPlain"); });
    // The offer ends between the moment the price can be tapped and the tap itself. TapNow goes to
    // the button without waiting for it to be ready, as it may be on its way out.
    Game::User->Offers->Update({{The<UserOfferNoAds>()->Id, Json::Map{{"tm", 1}}}});
    hand.TapNow(*hand.FindAll("BtnPlain").front());
    hand.ReachMenu();
    EXPECT_EQ(Game::User->Bank->PayCount, 0);
}

TEST_F(OfferStory, AdvertsThatWereBoughtAwayNeverComeBack) {
    const auto hasBanner = [] {
        // The point may be missing altogether, which counts as having no banner.
        const UserAdPoint* banner = Game::User->Ads->GetUserAdPoint(UserAdType::AD_BANNER);
        return banner && banner->GetAvailableBannerPartner();
    };
    const auto hasReward = [](UserAdType type) {
        return Game::User->Ads->GetUserAdPoint(type)->GetAvailableRewardPartner() != nullptr;
    };
    hand.SkipTo(60);
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.WaitUntil("the banner", hasBanner);
    EXPECT_TRUE(hasReward(UserAdType::AD_BOOST_LEVEL_REWARD));
    hand.Offer("noads");
    hand.ReachMenu();
    hand.Connection().Once(Mischief::Failing, "profile"); // the server never sees the offer arrive
    The<UserOfferNoAds>()->BuyBankItem();
    hand.ReachMenu();
    EXPECT_FALSE(hasBanner());
    EXPECT_FALSE(hasReward(UserAdType::AD_BOOST_LEVEL_REWARD)) << "it starts by itself before a level";
    EXPECT_TRUE(hasReward(UserAdType::AD_BOOST_LEVEL)) << "who wants a reward asks for it";

    hand.Quit();
    hand.Pass(hand.Hours(1));
    // The restart loads the profile from a server that never saw the offer arrive. Neither the
    // banner nor the offer may come back with it.
    hand.Start();
    hand.ReachMenu();
    hand.Wait(10);
    EXPECT_FALSE(hasBanner());
    EXPECT_FALSE(hand.Sees("OfferNoAdvHUDIcon"));
}

TEST_F(OfferStory, ABannerStaysAwayAfterAPurchaseOfWhichTheServerHearsLate) {
    const auto isBannerShown = [] {
        // The cast to a reference throws unless the simulated adverts are in use, so this may be
        // called only after OutsideServices::Simulate.
        return dynamic_cast<SimulatedAdverts&>(*OutsideServices::All().adverts).BannerShown();
    };
    StartWithAdverts();
    hand.EnterLevel();
    hand.WaitUntil("the banner", isBannerShown);
    hand.Connection().Delay = 4;
    The<UserOfferNoAds>()->BuyBankItem();
    hand.Wait(9); // the server's answer to what came before the purchase still has a banner
    // Taps away whatever windows are ready, one a second, until the level is free again.
    for (; Hand::ReadyWindow(); hand.Wait(1)) hand.TapAt();
    EXPECT_FALSE(isBannerShown());
    EXPECT_FALSE(hand.Sees("BannerRect")) << "the strip below the board";
    // Opening and closing a window over the level is one more occasion on which the banner could
    // return, and it must not.
    InfoWindow::Of("", "")->Close();
    hand.Wait(1);
    EXPECT_FALSE(isBannerShown());
}

TEST_F(OfferStory, AJournalThatComesBeforeTheGameHasReadItsBankStillEndsTheAdverts) {
    StartWithAdverts();
    // The connection is cut as soon as the payment is asked for, so the purchase exists on the
    // player's side while the server has not heard of it.
    OperationWatch::Asked.Add(Game::User, [this](const Operation& operation) {
        if (operation.Is<PaymentOperation>()) hand.SetOnline(false); // the journal waits for the next start
    });
    The<UserOfferNoAds>()->BuyBankItem();
    hand.ReachMenu();
    hand.Quit();

    // Online again before Start, so that the waiting journal reaches the server during the load.
    hand.SetOnline(true);
    hand.Start();
    hand.ReachMenu();
    // A call is built by hand for this account, to ask the server's own view and not the game's.
    StandInCall call{hand.Server(), *hand.Server().Accounts.Find(CurrentUid()), GameTime::Now()};
    EXPECT_TRUE(StandInOffers::HasBoughtNoAds(call));
}

TEST_F(OfferStory, AnAdvertThatNeverClosesLetsThePlayerOutOfTheLevel) {
    hand.SkipTo(33);
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.Offer("noads");
    hand.ReachMenu();
    // Waits until an advert is really available, as otherwise the level would end without one and
    // the story would show nothing.
    hand.WaitUntil("an advert", [] {
        return Game::AdvertisingController->IsAdvertAvailable(UserAdType::AD_INTERSTITIAL_LEVEL_WIN);
    });
    Simulation::AlwaysAnswer("advert", {SimulatedAnswer::Ending::Never});
    hand.PlayLevel();
    EXPECT_TRUE(log->Has("Interstitial Opened"));
    EXPECT_TRUE(IsAtRest());
    // The advert opened but never closed, so it must not be recorded as shown. Its time stays 0,
    // unlike in the story above where an advert ran to its end.
    EXPECT_EQ(Game::User->Settings->InterstitialShowLastTime.Get(), 0);
}

TEST_F(OfferStory, AChestIsChosenOnceADay) {
    hand.SkipTo(5);
    hand.Pass(hand.Days(1));
    hand.Start();
    hand.WaitFor<MarathonChestsWindow>();
    _coins = Saved(Item::MONEY1);
    hand.Back();
    // The window must survive the back key, since a chest can still be chosen after it.
    hand.Tap("Chest3/Button");
    hand.Wait(2);
    EXPECT_EQ(Count(Item::MONEY1), _coins);
    EXPECT_GT(CoinsGained(), 0);

    hand.Quit();
    hand.Start();
    hand.Wait(2);
    EXPECT_FALSE(hand.Sees("MarathonChestsWindow"));
}

TEST_F(OfferStory, WhatComesByItselfAfterALevelThatWasCutOffWaitsForTheChestOfTheDay) {
    hand.StartAt(29);
    hand.ReachMenu();
    hand.EnterLevel();
    // The level is cut off without an ending, and the next start falls on a new day. The chest and
    // the team event then both want to open by themselves.
    hand.Kill();
    hand.Pass(hand.Days(1));
    hand.Start();
    hand.WaitFor<MarathonChestsWindow>();
    hand.Tap("Chest1/Button");
    hand.Wait(3);
    hand.TapAt();
    hand.WaitFor<CommunityEventEnterWindow>(); // a team event has begun meanwhile
    EXPECT_FALSE(Game::User->Items->IsAnyDropInFlight()) << "the chest's reward is still on its way";
}

TEST_F(OfferStory, WhatComesByItselfOpensOverNoOtherTab) {
    hand.SkipTo(29);
    hand.Pass(hand.Days(1));
    hand.Start();
    hand.WaitFor<MarathonChestsWindow>();
    hand.Tap("Chest1/Button");
    hand.Wait(3);
    hand.TapAt();
    // The event window is still due when the player changes tabs. It must not open over the
    // ratings, but has to come once the main tab is back.
    hand.Tap("RatingsButton");
    hand.Wait(5);
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
    hand.Tap("MainButton");
    hand.WaitFor<CommunityEventEnterWindow>();
}

TEST_F(OfferStory, TheChestOfTheDayIsDoubledOnlyByAnAdvertThatWasWatched) {
    hand.SkipTo(5);
    for (const auto& [ending, times] :
         {std::pair{SimulatedAnswer::Ending::Cancel, 1}, {SimulatedAnswer::Ending::Success, 2}}) {
        hand.Pass(hand.Days(1));
        hand.Start();
        hand.WaitFor<MarathonChestsWindow>();
        PlayerMoment::WithAdvert(UserAdType::AD_MARATHON_DOUBLE);
        // Copied before a chest is tapped, so that later changes to the reward do not alter what
        // is expected.
        const ItemCount prize = Game::User->MarathonChests->UserReward->front();
        ASSERT_TRUE(prize.Item()->IsMoney1());
        _coins = Saved(Item::MONEY1);
        Simulation::Answer("advert", {ending});
        hand.Tap("Chest1/Button");
        hand.Tap("BtnDouble");
        // A prize of 30 coins must bring 30 after a cancelled advert and 60 after a watched one.
        EXPECT_EQ(CoinsGained(), times * prize.Count);
        hand.Quit();
    }
}

TEST_F(OfferStory, TheChestOfTheDayHidesItsPrizeUntilItOpensAndShowsItsDoubleAlmostAsLarge) {
    hand.SkipTo(5);
    hand.Pass(hand.Days(1));
    hand.Start();
    const MarathonChestsWindow* window = hand.WaitFor<MarathonChestsWindow>();
    PlayerMoment::WithAdvert(UserAdType::AD_MARATHON_DOUBLE);
    // A fixed reward of two items makes the counts predictable: two views at first, four once
    // doubled.
    Game::User->MarathonChests->UserReward = {{1, 30}, {20, 1}};
    // A reference to the live list, which is empty until the chest is tapped, so the waits below
    // see it fill.
    const auto& prizes = window->Owner()->FindBelow("Chest1")->FirstBelow<ItemCountList>()->Views;
    // Measured against the window's own scale, so that the size of the screen cancels out. It
    // needs at least one prize in the list.
    const auto scale = [&] { return prizes[0]->Owner()->WorldScale().x / window->Owner()->WorldScale().x; };

    hand.Tap("Chest1/Button");
    hand.WaitUntil("the prize", [&] { return !prizes.empty(); });
    hand.Wait(0.2);
    EXPECT_LT(scale(), 0.01f) << "the lid is still closed";
    hand.WaitUntil("the advert", [] { return Hand::CanTap("BtnDouble"); });
    const float single = scale();
    EXPECT_GE(single, 1);
    hand.Tap("BtnDouble");
    hand.WaitUntil("the double", [&] { return prizes.size() == 4; });
    hand.Wait(0.2);
    // Four prizes may be drawn a little smaller than two, but must keep over 70 percent of their
    // size: from a scale of 1 they may not drop to 0.7.
    EXPECT_GT(scale(), single * 0.7f);
}

TEST_F(OfferStory, WhatAwaitsAReturningPlayerIsShownAfterAPurchaseThatIsTakenUp) {
    StartWith("sp");
    hand.Tap("OfferStarterKitHUDIcon/Button");
    // The payment check gets no answer and the game is killed, so the purchase is left half done.
    // The next start has to finish it, and after eight days away the windows for a returning
    // player must still follow.
    hand.Connection().Once(Mischief::Silent, "check_payment");
    hand.Tap("OfferStarterKitWindow/BtnBuy");
    hand.Wait(1);
    hand.Kill();
    hand.Pass(hand.Days(8));
    hand.Start();
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_TRUE(log->Has("Current window: ChestRewardWindow"));
    EXPECT_TRUE(log->Has("Current window: MarathonChestsWindow"));
}

TEST_F(OfferStory, WhoLeavesTheBankIsOfferedAPackAndThenATrolley) {
    StartWith("bp");
    hand.Offer("bt");
    // The baseline stays that of StartWith, so the second figure is a running total: 1500 from the
    // pack and 4500 more from the trolley make 6000.
    for (const auto& [window, coins] :
         {std::pair{"OfferBoostersPackWindow", 1500}, {"OfferBoostersTrolleyWindow", 6000}}) {
        hand.Tap("BtnPlus");
        hand.Tap("BankWindow/BtnClose");
        hand.Tap(std::string(window) + "/BtnBuy");
        EXPECT_EQ(CoinsGained(), coins);
    }
}
