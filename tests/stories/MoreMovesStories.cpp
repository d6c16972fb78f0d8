/*
 * Plays out what happens when a level runs out of moves or seconds, and checks that coins,
 * adverts, first aid and bank purchases bring more without charging twice or losing what was paid.
 * A story usually enters a level through hand, lets the moves run out and taps what the window
 * offers, then compares the moves, the saved coins and the open windows. Simulation::Answer
 * settles how an advert or purchase will end, so it is called before the tap that starts one.
 * Against the clock, Attempt().Moves counts seconds instead of moves.
 */
#include "stories/LevelWindowStory.h"

#include "config/AddMovesSetting.h"
#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Locker.h"
#include "engine/sound/AudioSource.h"
#include "gameplay/level/UserLevelData.h"
#include "net/IServiceProvider.h"
#include "net/operations/BankOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/UserOperations.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferFirstAid.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/MovesPayments.h"
#include "offers/store/AbstractStorePurchases.h"
#include "profile/SendAndApply.h"
#include "service/SaveChoice.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/windows/level/moves/TryAgainMovesWithBoostsPanel.h"
#include "ui/windows/level/moves/TryAgainWatchAdvertWindow.h"
#include "ui/windows/level/win/WinLevelScreen.h"
#include "ui/windows/reward/TextRewardWindow.h"

namespace {
// Holds the two set-ups that several stories share: a player short of coins who is offered first
// aid, and a saved game that another device has taken further.
class MoreMovesStory : public LevelWindowStory {
protected:
    /// The server's own offer, which is for those who are short of coins.
    void OutOfMovesWithFirstAid(int level) {
        InMenuAt(level);
        OutOfMovesWithFirstAid();
    }
    // Expects to start in the menu, so loops can call it again after ReachMenu without choosing
    // the level anew.
    void OutOfMovesWithFirstAid() {
        // Give adds to what is there, so the difference brings the coins to exactly 100: a player
        // with 250 is given 100 - 250 = -150. Later checks count on that sum.
        hand.Give(Item::MONEY1, 100 - Count("Money1"));
        hand.Offer("fa");
        hand.EnterLevel();
        OutOfMoves();
    }
    /// The player is to choose between that game and this one, but not during a level.
    void LetTabletPlayOn() {
        StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
        // The callers play at level 16, so level 20 makes the two games differ.
        account.Profile->LevelData->LevelId = 20;
        account.AddSaveId();
        Game::GetServerUserInfo();
        // The choice is only opened here, not made, so it stays pending for the rest of the story.
        hand.WaitUntil("the choice", [] { return SaveChoice::IsOpen(); });
    }
};
} // namespace

// Buys moves three times in one attempt at rising prices, then shows that a fourth purchase which
// the player can't afford takes nothing and that the whole attempt costs one life.
TEST_F(MoreMovesStory, MovesCostMoreEachTimeAndAreChargedOnce) {
    InMenuAt(13);
    const int lives = Lives();
    hand.EnterLevel();
    for (const int price : {90, 130, 190}) {
        // Read anew in each round, because the check below takes off this round's price alone.
        const int coins = Count("Money1");
        OutOfMoves();
        Hammer("BtnTryAgain");
        hand.FollowLesson();
        // Exactly one price may be gone. Two charges in the first round would leave coins - 180
        // instead of coins - 90.
        EXPECT_EQ(Saved("Money1"), coins - price);
        EXPECT_EQ(Attempt().Moves, 5);
        EXPECT_EQ(Attempt().TryAgainWindowParams.back().BoughtMoves, 5);
    }

    // By now 90 + 130 + 190 = 410 coins have been spent.
    const int left = Count("Money1");
    OutOfMoves();
    hand.Tap("BtnTryAgain"); // too dear now
    hand.Wait(1);
    // Back is pressed only if something else lies over the window. On TryAgainWindow itself it
    // would be the first step to giving up.
    if (!dynamic_cast<TryAgainWindow*>(hand.ReadyWindow())) hand.Back(); // the bank
    EXPECT_EQ(Attempt().Moves, 0);
    hand.LoseLevel();
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), left);
    EXPECT_EQ(Lives(), lives - 1);
    EXPECT_TRUE(IsAtRest());
}

// The server's word that the level is lost arrives while the lesson still covers the board. The
// moves bought afterwards must be playable and must be counted down.
TEST_F(MoreMovesStory, AnyMoveCountsAfterALevelThatTheServerHasEndedDuringItsLesson) {
    InMenuAt(8);
    hand.Give(Item::MONEY1, 300);
    hand.Tap("BtnPlay");
    // The first tap on BtnPlay leads into the tutorial, so the button is tapped again afterwards.
    // Going in step by step lets the story stop at the lesson.
    hand.FollowTutorial();
    hand.Tap("BtnPlay");
    hand.WaitUntil("the lesson", [] { return Hand::Sees("LevelTutorScreen"); });
    hand.Wait(1);
    BaseApiResponse word;
    // Make creates the optional Admin part, and ApplyOrThrow then treats the response as if the
    // server had sent it.
    word.Admin.Make().LevelResult = false;
    ApplyOrThrow(word);
    hand.Tap("BtnTryAgain");
    hand.WaitUntil("the moves", [] { return Attempt().Moves == 5; });
    hand.FollowLesson();
    hand.MoveNow();
    hand.Wait(1);
    // One move off the five bought leaves 5 - 1 = 4, which proves that the move was counted.
    EXPECT_EQ(Attempt().Moves, 4);
}

TEST_F(MoreMovesStory, OnlyBombsThatComeAreShownWithTheMoves) {
    InMenuAt(8);
    hand.Give(Item::MONEY1, 300);
    hand.EnterLevel();
    // Counts the chips on the boosts panel of the open window. Nothing is checked for null on the
    // way, so it may only be called while TryAgainWindow is open and has that panel.
    const auto bombs = [] {
        const Object* window = Game::Windows->GetOpenWindow<TryAgainWindow>()->Owner();
        return window->FirstBelow<TryAgainMovesWithBoostsPanel>()->Owner()->AllBelow<UIChipView>().size();
    };
    OutOfMoves();
    hand.Tap("BtnTryAgain");
    hand.FollowLesson();
    OutOfMoves();
    // Makes sure that the setting does list extra boosts. Otherwise a count of zero would prove
    // nothing about leaving out those that don't come.
    ASSERT_FALSE(Attempt().AddMovesSetting()->AdditionalBoosts().empty());
    EXPECT_EQ(bombs(), 0u) << "the rolling pin opens at the next level";
}

TEST_F(MoreMovesStory, WhoKeepsLosingAgainstTheClockGetsMoreSecondsToo) {
    InMenuAt(38);
    hand.EnterLevel();
    // Set directly instead of losing the level twice first.
    Attempt().UserLevel->TryAgainSeenCount = 2; // in the attempts before
    OutOfMoves();
    hand.Tap("BtnTryAgain");
    hand.Wait(1);
    // A move is reckoned at six seconds here: 6 * 6 = 36. First aid for five moves brings 5 * 6 =
    // 30 in the same level.
    EXPECT_EQ(Attempt().TryAgainWindowParams.back().BoughtMoves, 36) << "enough for six moves";
}

// The finger goes down before the button accepts taps and is lifted after it has had time to
// become ready. Such a gesture must not count as a purchase.
TEST_F(MoreMovesStory, ASwipeThatTheWindowHasOvertakenBuysNothing) {
    InMenuAt(13);
    const int coins = Count("Money1");
    hand.EnterLevel();
    // Only uses up the moves. The story looks out for the window itself, to catch the button
    // before it can be tapped.
    hand.RunOutOfMoves();
    hand.WaitUntil("the button", [] { return Hand::Sees("BtnTryAgain"); });
    ASSERT_FALSE(Hand::CanTap("BtnTryAgain")) << "it is still fading in";
    // Pointer works in screen pixels, while the button's position is in the world, so it has to be
    // converted.
    const Vector2 pixel = Camera::Main().WorldToScreen(Hand::FindAll("BtnTryAgain").front()->Position());
    Pointer::Press(pixel);
    hand.Wait(0.5);
    Pointer::Move(pixel + Vector2{50, 0});
    Pointer::Release();
    hand.Wait(1);
    EXPECT_EQ(Attempt().Moves, 0);
    EXPECT_EQ(Saved("Money1"), coins);
    // A proper tap still buys, so the swipe has not left the button dead.
    hand.Tap("BtnTryAgain");
    hand.WaitUntil("the moves", [] { return Attempt().Moves == 5; });
}

// Someone tapping quickly at the board must not buy moves when the window slides under the finger.
// Only a tap after a pause counts as meant.
TEST_F(MoreMovesStory, WhoStillTapsWhenAPriceComesUpPaysNothing) {
    InMenuAt(13);
    const int coins = Count("Money1");
    hand.EnterLevel();
    hand.RunOutOfMoves();
    hand.WaitUntil("the button", [] { return Hand::Sees("BtnTryAgain"); });
    // Taken once, so that the taps land on the same spot whether or not the button accepts them
    // yet.
    const Vector2 pixel = Camera::Main().WorldToScreen(Hand::FindAll("BtnTryAgain").front()->Position());
    const auto tap = [&](double wait) {
        Pointer::Press(pixel);
        Engine::RunFrames(2);
        Pointer::Release();
        hand.Wait(wait);
    };
    for (int i = 0; i < 20; ++i) tap(0.1);
    // The 21st tap follows the one before by only 0.1 seconds, so it still belongs to the row and
    // buys nothing. The second of rest after it is what lets the next tap count.
    tap(1);
    EXPECT_EQ(Attempt().Moves, 0);
    EXPECT_EQ(Saved("Money1"), coins);
    tap(1); // this one is meant
    EXPECT_GT(Attempt().Moves, 0);
    EXPECT_LT(Saved("Money1"), coins);
}

TEST_F(MoreMovesStory, AdvertsGiveMovesUntilTheirListIsUsedUp) {
    WithAdvertsAt(13, UserAdType::AD_BOOST_LEVEL);
    const int coins = Count("Money1");
    hand.EnterLevel();
    OutOfMoves();
    // An advert that is closed early gives no moves. It doesn't use up the list either, as two
    // more adverts pay out below.
    Simulation::Answer("advert", ClosedEarly);
    hand.Tap("AdvertButton");
    hand.Wait(3);
    EXPECT_EQ(Attempt().Moves, 0);

    for (int advert = 0; advert < 2; ++advert) {
        WaitForAdvert(UserAdType::AD_BOOST_LEVEL);
        Hammer("AdvertButton");
        hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
        hand.Wait(2);
        EXPECT_EQ(Attempt().Moves, 5);
        // Waits for an advert before the window opens again, so that after the last round the
        // missing button can only mean that the list is used up, not that no advert was ready.
        WaitForAdvert(UserAdType::AD_BOOST_LEVEL);
        OutOfMoves();
    }
    EXPECT_FALSE(hand.Sees("AdvertButton"));
    // Still the first price: moves from adverts don't make the next purchase dearer.
    EXPECT_EQ(hand.TextOf("TryAgainWindow/Cost"), "90");
    EXPECT_EQ(Saved("Money1"), coins);
}

TEST_F(MoreMovesStory, WhoIsAboutToGiveUpCanWatchAllAdvertsInARow) {
    WithAdvertsAt(13, UserAdType::AD_BOOST_LEVEL);
    const int lives = Lives();
    hand.EnterLevel();
    OutOfMoves();
    // The row of adverts is held back until the player has tried to leave.
    EXPECT_FALSE(hand.Sees("AdvertsInARow"));
    hand.Back(); // a warning

    Hammer("AdvertsInARow/AdvertButton");
    hand.WaitFor<TryAgainWatchAdvertWindow>();
    // Back doesn't end the row or give up the level here. The story goes on to the second advert
    // in the same window.
    hand.Back();
    hand.Wait(2); // the first advert has closed
    // The first advert's moves are not handed out yet, because the player may still watch more.
    EXPECT_EQ(Attempt().Moves, 0);
    WaitForAdvert(UserAdType::AD_BOOST_LEVEL);
    hand.Wait(1);
    hand.Tap("BtnWatchMore");
    hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
    hand.Wait(1);
    // Both adverts pay out together: 5 + 5 = 10.
    EXPECT_EQ(Attempt().Moves, 10);
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
    EXPECT_EQ(Lives(), lives);
    // A real move shows that no window or lock is left over the board: 10 - 1 = 9.
    hand.Move();
    EXPECT_EQ(Attempt().Moves, 9);
}

// Level 38 is played against the clock, so both the offer and the window that follows have to
// speak of seconds.
TEST_F(MoreMovesStory, AdvertsInARowPromiseSecondsAgainstTheClock) {
    WithAdvertsAt(38, UserAdType::AD_BOOST_LEVEL);
    hand.EnterLevel();
    OutOfMoves();
    hand.Back(); // a warning
    hand.WaitUntil("the offer", [] { return Hand::SeesText("More seconds for each video"); });
    Hammer("AdvertsInARow/AdvertButton");
    hand.WaitFor<TryAgainWatchAdvertWindow>();
    EXPECT_TRUE(hand.SeesText("Another video, more seconds"));
}

TEST_F(MoreMovesStory, AnAdvertThatEndsAfterItsWindowHasGoneOpensNothing) {
    WithAdvertsAt(13, UserAdType::AD_BOOST_LEVEL);
    hand.EnterLevel();
    OutOfMoves();
    hand.Back(); // a warning

    const int coins = Saved("Money1");
    // Long enough for the player to get moves another way and play on before the advert ends.
    Simulation::Answer("advert", {.delay = 20});
    hand.Tap("AdvertsInARow/AdvertButton");
    hand.Wait(0.5);
    // Tapped at once, without waiting for the button to be ready, since the purchase may well be
    // blocked while the advert is on its way.
    hand.TapNow(*hand.FindAll("BtnTryAgain").at(0));
    hand.Wait(5);
    EXPECT_EQ(Saved("Money1"), coins) << "nobody pays for what they are about to watch for";
    // Tries to buy once a second. FindAll may come back empty, in which case nothing is tapped in
    // that round.
    for (int second = 0; second < 10 && Attempt().Moves == 0; ++second) { // nothing covers the game
        for (const Object* button : Hand::FindAll("BtnTryAgain")) hand.TapNow(*button);
        hand.Wait(1);
    }
    // So far about 0.5 + 5 + 10 = 15.5 of the advert's 20 seconds have passed at most, so it ends
    // during this wait. The moves must stay at the five that were bought, and no window may open.
    hand.Wait(20);
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
    EXPECT_EQ(Attempt().Moves, 5);
}

// While an advert is running, each other way to pay in the same window is tried in turn. None may
// charge the player, and the moves have to come from the advert.
TEST_F(MoreMovesStory, BesideAnOfferNobodyPaysForTheMovesThatAnAdvertIsAboutToBring) {
    WithAdvertsAt(32, UserAdType::AD_BOOST_LEVEL);
    // Each entry is a chain of taps. The third one goes through the pass's info window before it
    // reaches a button that buys.
    const std::vector<std::string> ways[] = {{"CafePassPanel/BuyButton"},
                                             {"FirstAidPanel/BuyButton"},
                                             {"CafePassPanel/InfoButton", "BuyCafePassWindow/BuyButton"},
                                             {"OnOfferMovesAdvertPanel/BtnTryAgain"}};
    for (const std::vector<std::string>& taps : ways) {
        SCOPED_TRACE(taps.back());
        OutOfMovesWithFirstAid(); // which takes turns with the pass
        // The panel with the wanted button may not be the one showing at first, so the advert is
        // started only when its turn has come.
        hand.WaitUntil("the offer", [&] { return Hand::CanTap(taps.front()); });
        Simulation::Answer("advert", {.delay = 1});
        hand.Tap("RowAdvert/AdvertButton");
        for (const std::string& button : taps) {
            // Taps whatever is there and doesn't fail if the button has gone. Two steps of 0.4
            // seconds take 0.8, so even the longer chain fits into the advert's one second.
            for (const Object* shown : Hand::FindAll(button)) hand.TapNow(*shown);
            hand.Wait(0.4);
        }
        hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
        hand.Wait(3);
        // These are the 100 coins that OutOfMovesWithFirstAid set at the start of the round.
        EXPECT_EQ(Saved("Money1"), 100);
        EXPECT_EQ(Game::User->Bank->PayCount, 0);
        hand.WinLevel();
        hand.ReachMenu();
        // The next round needs another advert, so it has to be ready before the loop goes on.
        WaitForAdvert(UserAdType::AD_BOOST_LEVEL);
    }
}

// The player takes the prize of the first advert while the second is still to come. The second
// must then neither add moves nor be reported as used.
TEST_F(MoreMovesStory, WhoGoesOnBeforeTheNextAdvertInARowHasPaidLosesNoneOfIt) {
    WithAdvertsAt(13, UserAdType::AD_BOOST_LEVEL);
    hand.EnterLevel();
    OutOfMoves();
    hand.Back(); // a warning
    hand.Tap("AdvertsInARow/AdvertButton");
    hand.WaitFor<TryAgainWatchAdvertWindow>();
    WaitForAdvert(UserAdType::AD_BOOST_LEVEL);
    Simulation::Answer("advert", {.delay = 2});
    hand.Tap("BtnWatchMore");
    hand.Tap("BtnGetPrize");
    // Static, so that the callback can reach it without a capture. It is set to zero separately
    // because a static keeps its value if the story runs again.
    static int used;
    used = 0;
    const Subscription watch = OperationWatch::Asked.Add(
        log, [](const Operation& operation) { used += operation.Is<AdShowOperation>(); });
    hand.Wait(5);
    EXPECT_EQ(Attempt().Moves, 5);
    EXPECT_EQ(used, 0);
}

TEST_F(MoreMovesStory, MovesThatThePlayerHasPaidForMayComeBeforeThoseOfAdvertsInARow) {
    WithAdvertsAt(13, UserAdType::AD_BOOST_LEVEL);
    hand.EnterLevel();
    OutOfMoves();
    hand.Back(); // a warning
    hand.Tap("AdvertsInARow/AdvertButton");
    hand.WaitFor<TryAgainWatchAdvertWindow>();
    // Builds a purchase of three moves by hand and confirms it while the adverts window is open,
    // as if the payment had come through late. IsGranted is set before OnConfirm acts on the
    // payment.
    const auto late =
        Make<FirstAidMetaPayment>(FirstAidMetaPayment::Small, nullptr, 0, std::vector<ItemCount>(), 3);
    late->IsGranted = true;
    late->OnConfirm();
    hand.Wait(2);
    EXPECT_EQ(Attempt().Moves, 3);
    hand.Tap("BtnGetPrize");
    hand.Wait(1);
    // The advert's moves are added to the paid ones and don't replace them: 3 + 5 = 8.
    EXPECT_EQ(Attempt().Moves, 8);
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
}

/// A push can make the game reload in the middle of a level.
TEST_F(MoreMovesStory, AnAdvertThatEndsAfterItsBoardHasGoneIsNotUsedUp) {
    // Shared by both rounds, so it is set back to zero in each.
    static int used;
    WithAdvertsAt(13, UserAdType::AD_BOOST_LEVEL);
    for (const bool isInARow : {false, true}) {
        SCOPED_TRACE(isInARow);
        hand.EnterLevel();
        OutOfMoves();
        if (isInARow) {
            hand.Back(); // a warning
            hand.Tap("AdvertsInARow/AdvertButton");
            hand.WaitFor<TryAgainWatchAdvertWindow>();
            WaitForAdvert(UserAdType::AD_BOOST_LEVEL);
        }
        Simulation::Answer("advert", {.delay = 1});
        hand.Tap(isInARow ? "BtnWatchMore" : "AdvertButton");
        // Makes the next "online" answer late. That draws out the reload, so the advert can end
        // while its board has gone and the game is not yet back.
        hand.Connection().Once(Mischief::Late, "online");
        Game::ServiceProvider->Send(OnlineOperation(), false); // a reload waits for its answer
        used = 0;
        const Subscription watch = OperationWatch::Asked.Add(
            [](const Operation& operation) { used += operation.Is<AdShowOperation>(); });
        Game::Reload(true, false);
        hand.Wait(12);
        EXPECT_EQ(used, 0);
        hand.ReachMenu();
        // The advert was not counted as used, so one has to be on offer again. The second round
        // depends on it too.
        WaitForAdvert(UserAdType::AD_BOOST_LEVEL);
    }
}

TEST_F(MoreMovesStory, FirstAidIsHeldOutUntilAWarningOrAPurchaseAndMayBeCancelled) {
    InMenuAt(13);
    const Json offer = Json::Parse(
        R"({"id":900,"type":"fa","tm":2000000000,"buy_limit":1,"money_limit":9000,"pos":1,"sale":"30%",
        "items":[{"id":25,"cnt":2},{"id":20,"cnt":4}]})");
    // The offer is put both into the server's data and into the player's offers. The key 900 has
    // to match the id in the JSON in both places.
    Game::ServiceProvider->Data()->GetServerForUser().GetOffers()[900] = offer;
    Game::User->Offers->Free();
    Game::User->Offers->Update({{900, offer}});
    const int spoons = Saved("boost_chip_remove");

    hand.EnterLevel();
    OutOfMoves();
    EXPECT_TRUE(hand.Sees("FirstAidPanel"));
    EXPECT_EQ(hand.TextOf("OfferSale"), "30% off");
    hand.Back();
    hand.Wait(0.5);
    // First aid goes as soon as the warning comes up.
    EXPECT_FALSE(hand.Sees("FirstAidPanel"));
    hand.Tap("BtnTryAgain");
    OutOfMoves();
    EXPECT_FALSE(hand.Sees("FirstAidPanel")); // only the first time in an attempt
    hand.LoseLevel();

    // A new attempt starts afresh, so first aid is offered once more.
    hand.ReachMenu();
    hand.EnterLevel();
    OutOfMoves();
    // The purchase is broken off in the store. The panel must survive that, because the next step
    // buys from it.
    Simulation::Answer("buy", ClosedEarly);
    hand.Tap("FirstAidPanel/BuyButton");
    hand.Wait(2);
    EXPECT_EQ(Attempt().Moves, 0);
    Hammer("FirstAidPanel/BuyButton");
    hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
    hand.Wait(3);
    EXPECT_EQ(Attempt().Moves, 10);
    // The offer's JSON lists item 20 with a count of 4, which is where these four come from.
    EXPECT_EQ(Saved("boost_chip_remove"), spoons + 4);
    EXPECT_EQ(Attempt().TryAgainWindowParams.back().BoughtPos,
              Attempt().TryAgainWindowParams.back().FirstAidPos);
    EXPECT_FALSE(Game::Windows->GetOpenWindow<TryAgainWindow>());
}

TEST_F(MoreMovesStory, FirstAidThatTheServerTakesBackMakesRoomForCoins) {
    InMenuAt(16);
    hand.Give(Item::MONEY1, 100 - Count("Money1"));
    hand.Offer("fa");
    const UserOffer* firstAid = Game::User->Offers->GetByType(UserOfferFirstAid::TYPE);
    const int offer = firstAid->Id;
    // Adds old_pos so that the window has an old price to show. The end time is sent along
    // unchanged.
    Game::User->Offers->Update({{offer, Json::Map{{"tm", firstAid->TimeEnd}, {"old_pos", 5}}}});
    hand.EnterLevel();
    OutOfMoves();
    ASSERT_TRUE(hand.CanTap("FirstAidPanel/BuyButton") && hand.Sees("OldPrice"));
    // An end time of 1 is long past, so this update ends the offer while its window is open.
    Game::User->Offers->Update({{offer, Json::Map{{"tm", 1}}}});
    hand.Wait(2);
    EXPECT_FALSE(hand.Sees("FirstAidPanel") || hand.Sees("SmallFirstAid"));
    EXPECT_TRUE(hand.CanTap("BtnTryAgain"));
}

// The offer ends just before the tap, while its button is still showing. The player must get what
// the button promises.
TEST_F(MoreMovesStory, FirstAidIsSoldAsLongAsItStandsThere) {
    InMenuAt(16);
    for (const char* button : {"FirstAidPanel/BuyButton", "SmallFirstAid/BuyButton"}) {
        SCOPED_TRACE(button);
        OutOfMovesWithFirstAid();
        hand.WaitUntil("the button", [&] { return Hand::CanTap(button); });
        const std::int64_t second = GameTime::Now();
        // Starts right after the clock has moved on, which leaves nearly a whole second for the
        // update and the tap before it moves again.
        hand.WaitUntil("the next second", [&] { return GameTime::Now() > second; });
        // Looked up in every round, as each round asks for an offer of its own.
        const int offer = Game::User->Offers->GetByType<UserOfferFirstAid>()->Id;
        Game::User->Offers->Update({{offer, Json::Map{{"tm", 1}}}}); // the server takes it back
        hand.Tap(button);
        hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
        hand.Wait(3);
        hand.TapAt(); // the presents
        hand.LoseLevel();
        hand.ReachMenu();
    }
}

TEST_F(MoreMovesStory, AnOfferThatEndsUnderTheFingerIsPutAwayAfterThePress) {
    OutOfMovesWithFirstAid(16);
    hand.WaitUntil("the button", [] { return Hand::CanTap("FirstAidPanel/BuyButton"); });
    // The point is dereferenced unchecked, which is why the story first waits until the button can
    // be tapped.
    Pointer::Press(*hand.PointOn(*Hand::FindAll("FirstAidPanel/BuyButton").front()));
    hand.Wait(0.1);
    // The offer ends while the finger is down. The panel has to stay for the 1.5 seconds until the
    // release, which must still buy.
    Game::User->Offers->GetByType<UserOfferFirstAid>()->ForceOfferEndByTime(false);
    hand.Wait(1.5);
    Pointer::Release();
    hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
}

TEST_F(MoreMovesStory, OfFirstAidOnlyTheHelpersFlyAcrossTheBoardToTheirButton) {
    OutOfMovesWithFirstAid(17);
    hand.Tap("FirstAidPanel/BuyButton");
    hand.WaitFor<TextRewardWindow>();
    hand.Wait(1);
    hand.Tap("TextRewardWindow/Press");

    // try_emplace below fills these fields in the order in which they are declared, so they can't
    // be reordered on their own. Keep holds on to the object, so that its address, the key of the
    // map, isn't used again for another one.
    struct Flight {
        Keep<Object> object;
        bool isHelper = false;
        Vector2 from, to;
    };
    std::map<const Object*, Flight> flights;
    // Looks 20 times a second for four seconds, about 80 times in all, because the views only
    // exist while they are flying.
    for (double seconds = 0; seconds < 4; seconds += 0.05, hand.Wait(0.05))
        for (const Keep<Object>& flying : Game::HUD->HudTopLayer()->Children()) {
            const auto* view = flying->Get<ItemCountView>();
            const bool isHelper = view && view->GetItem()->ModelId == Item::BOOST_CHIP_REMOVE;
            const Vector2 place = flying->Position();
            // The first sighting creates the entry with its starting place. Later ones find it
            // there and leave from alone, and each sighting moves to on, so it ends as the last
            // place seen.
            flights.try_emplace(flying.Get(), flying, isHelper, place).first->second.to = place;
        }
    EXPECT_GE(flights.size(), 3u) << "the helpers, the coins and the lives";
    EXPECT_EQ(std::ranges::count_if(flights, [](const auto& each) { return each.second.isHelper; }), 1);
    const Vector2 button = Hand::FindAll("Boost1").front()->Position();
    // Helpers must finish within 1.5 units of their button. Everything else must finish that close
    // to where it was first seen, so it has not crossed the board.
    for (const auto& [object, flight] : flights)
        EXPECT_LT((flight.to - (flight.isHelper ? button : flight.from)).Length(), 1.5f) << flight.isHelper;
    EXPECT_EQ(hand.CountThatDiffers(), "");
}

TEST_F(MoreMovesStory, SecondsThatComeWithFirstAidWaitUntilItsPresentsAreTaken) {
    OutOfMovesWithFirstAid(38);
    hand.Tap("SmallFirstAid/BuyButton");
    // The reference turns false once the window is gone, which ends the loop of taps below.
    const Ref<TextRewardWindow> presents = hand.WaitFor<TextRewardWindow>();
    hand.Wait(10);
    ASSERT_TRUE(presents);
    // Ten seconds have passed with the presents open, yet all 30 are left, so the clock stood
    // still.
    EXPECT_EQ(Attempt().Moves, 30) << "enough for five moves";
    // The 100 coins of the set-up and 1100 from the small first aid.
    EXPECT_EQ(Saved("Money1"), 1200);
    EXPECT_EQ(Saved("boost_five_moves"), 0);

    while (presents) hand.TapAt(), hand.Wait(0.3);
    // The 30 seconds really have to run out before the window comes back, so the wait is a little
    // longer than that.
    hand.WaitFor<TryAgainWindow>(35);
    EXPECT_EQ(Attempt().Moves, 0);
    EXPECT_TRUE(hand.SeesText(Game::Localize("add_time_and_try")));
}

TEST_F(MoreMovesStory, ARewardThatComesDuringTheLastMoveDoesNotCostTheOfferOfMore) {
    InMenuAt(13);
    hand.EnterLevel();
    // Leaves one move, so that the next one ends the supply and the reward lands in the middle of
    // it.
    Attempt().Moves = 1;
    hand.MoveNow();
    hand.Give(Item::MONEY1, 500);
    TextRewardWindow::OfYouGot({{Game::Static->Items->Money1(), 500}}, OtherWindows::Minimize);
    // Time enough for the board to settle behind the reward. The window that offers more moves
    // must still come after it is closed.
    hand.Wait(10);
    hand.Tap("TextRewardWindow/Press");
    hand.Tap("BtnTryAgain");
    hand.Wait(1);
    EXPECT_EQ(Attempt().Moves, 5);
}

TEST_F(MoreMovesStory, CoinsThatAreBoughtForMoreMovesDoNotCostTheLevel) {
    Expect("Query Error");
    InMenuAt(13);
    // Takes away exactly what the player has, which leaves no coins and makes the tap on
    // BtnTryAgain lead to the bank.
    hand.Give(Item::MONEY1, -Count("Money1"));
    hand.Offer("bp");
    hand.EnterLevel();
    OutOfMoves();
    hand.Back(); // to the last warning
    hand.Tap("BtnTryAgain");
    hand.Tap("BankWindow/BtnClose");
    // The payment goes through but the first answer about it is lost, so the game has to find out
    // by asking again.
    hand.Connection().Once(Mischief::LosingAnswer, "check_payment");
    hand.Tap("OfferBoostersPackWindow/BtnBuy");
    hand.WaitUntil("the pack", [] { return Hand::Sees("TextRewardWindow"); });
    hand.Wait(1);
    // The window keeps out of the way while the pack's reward is shown. It must return afterwards,
    // as the tap below needs it.
    EXPECT_FALSE(hand.Sees("TryAgainWindow"));
    hand.Tap("TextRewardWindow/Press");
    hand.Tap("BtnTryAgain");
    hand.Wait(1);
    EXPECT_EQ(Attempt().Moves, 5);
}

TEST_F(MoreMovesStory, NobodyGivesUpTheLevelWhoseMovesAreOnTheirWay) {
    InMenuAt(16);
    // The store answers at once, two seconds before the longest wait is over, or five seconds
    // after it. Back must not give up the level in any of these cases.
    for (const float inDialog : {0.f, UserBank::LongestWait - 2, UserBank::LongestWait + 5}) {
        SCOPED_TRACE(inDialog);
        OutOfMovesWithFirstAid();
        Simulation::Answer("buy", {.delay = inDialog});
        hand.Connection().Once(Mischief::Late, "check_payment");
        hand.Tap("FirstAidPanel/BuyButton");
        hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); }, inDialog + 5);
        hand.Back();
        // The answer to check_payment is late as well, so the moves may take up to LateSeconds to
        // come.
        hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; }, InProcessTransport::LateSeconds);
        hand.LoseLevel();
        hand.ReachMenu();
    }
}

TEST_F(MoreMovesStory, TheLevelIsHeldForAServerThatHasOthersToAnswerFirstButNotForADeadLine) {
    InMenuAt(16);
    // The silent line is never repaired in the loop, so that round has to be the last.
    for (const bool isDead : {false, true}) {
        SCOPED_TRACE(isDead);
        OutOfMovesWithFirstAid();
        Simulation::Answer("buy", {.delay = 1});
        hand.Tap("FirstAidPanel/BuyButton");
        // Slowed down only after the tap. The store takes a second to answer, so the check of the
        // payment meets the slow or dead line.
        hand.Connection().Delay = isDead ? 0 : 8;
        if (isDead) hand.Connection().FromNowOn(Mischief::Silent);
        hand.LeaveFor(20); // for the store's dialog; whoever comes back asks what is new
        hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); });
        hand.WaitUntil("the input", [] { return !Game::Locker->IsLocked; }, UserBank::LongestWait);
        // In both rounds the input is free again within LongestWait. With the slow server the
        // moves have come by then; with the dead line the player is let go without them.
        EXPECT_EQ(Attempt().Moves > 0, !isDead);
        hand.Connection().Delay = 0;
        hand.LoseLevel();
        hand.ReachMenu();
    }
}

TEST_F(MoreMovesStory, NobodyPaysForMovesThatWaitForTheChoiceBetweenTwoGames) {
    InMenuAt(16);
    hand.Give(Item::MONEY1, 100 - Count("Money1"));
    hand.Offer("fa");
    hand.Wait(12);
    hand.EnterLevel();
    LetTabletPlayOn();
    // Asks the store whether a purchase of the product at this place in the bank is open, which
    // shows that the player has been charged.
    const auto isCharged = [](int position) {
        return AbstractStorePurchases::Current()->IsOpen(UserBank::Position(position)->ProductId());
    };
    const UserBankItem* coins = UserBank::Position(1);
    // Bought through the bank directly while the choice is pending. Coins may be charged then,
    // unlike the first aid below.
    Game::User->Bank->Buy(coins, Make<ShopMetaPayment>(coins));
    hand.Wait(5);
    EXPECT_TRUE(isCharged(1)) << "coins are good for later levels, too";

    OutOfMoves();
    const int firstAid = Game::User->Offers->GetByType<UserOfferFirstAid>()->BankItem->Id;
    hand.Tap("FirstAidPanel/BuyButton");
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText("played on another device"));
    hand.Back();
    // The same purchase is tried again without a connection and has to be refused for that reason,
    // also before the store charges anything.
    hand.SetOnline(false);
    hand.Wait(5);
    hand.Tap("FirstAidPanel/BuyButton");
    hand.WaitFor<NoConnectionWindow>();
    hand.Back();
    hand.Wait(5);
    EXPECT_FALSE(isCharged(firstAid));
    EXPECT_TRUE(hand.CanTap("FirstAidPanel/BuyButton"));
}

// The counterpart to the story before: with the game opened as a page, the same pending choice
// doesn't hold back the purchase.
TEST_F(MoreMovesStory, APageGivesMovesBeforeTheChoiceBetweenTwoGames) {
    InMenuAt(16);
    hand.Wait(12);
    // Read before Quit, since the page has to be opened for the same player.
    const std::string uid = Game::User->Uid();
    hand.Quit();
    hand.Launch();
    hand.OpenPage(uid);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    hand.Give(Item::MONEY1, 100 - Count("Money1"));
    hand.Offer("fa");
    hand.Wait(12);
    hand.EnterLevel();
    LetTabletPlayOn();
    OutOfMoves();
    hand.Tap("FirstAidPanel/BuyButton");
    hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
}

TEST_F(MoreMovesStory, MovesThatAreChargedAfterTheStoreHasSaidThatItFailedComeInTheSameLevel) {
    OutOfMovesWithFirstAid(16);
    // The store reports a failure although it has charged the player. The game has 15 seconds to
    // notice and hand over the moves.
    Simulation::Answer("buy", {SimulatedAnswer::Ending::Mistaken});
    hand.Tap("FirstAidPanel/BuyButton");
    hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; }, 15);
}

TEST_F(MoreMovesStory, FirstAidThatIsPaidLateLeavesAWonLevelAlone) {
    OutOfMovesWithFirstAid(16);
    EXPECT_FALSE(hand.Sees("OfferSale") || hand.Sees("OldPrice")) << "it is no cheaper than elsewhere";
    // Ten minutes, far beyond what the game waits. The player can therefore go on with coins and
    // win before the payment arrives.
    Simulation::Answer("buy", {.delay = 600});
    hand.Tap("FirstAidPanel/BuyButton");
    hand.Wait(61); // the game stops waiting
    hand.Tap("BtnTryAgain");
    hand.WinLevel();
    hand.WaitFor<WinLevelScreen>();
    // Taken after the win, so that the late payment alone can change them.
    const int coins = Saved("Money1"), moves = Attempt().Moves;

    hand.WaitFor<TextRewardWindow>(600);
    EXPECT_EQ(Attempt().Moves, moves);
    EXPECT_EQ(Attempt().Result, GameResult::WIN);
    hand.ReachMenu();
    // The coins of the first aid are still credited in full. Only its moves are left out, because
    // the level is over.
    EXPECT_EQ(Saved("Money1"), coins + 2200);
    EXPECT_TRUE(IsAtRest());
}

/// Seconds that a video gives don't pass in silence.
TEST_F(MoreMovesStory, TheClockTicksOnAfterAnAdvert) {
    WithAdvertsAt(38, UserAdType::AD_BOOST_LEVEL);
    hand.EnterLevel();
    // Looks through all the sources on the sound object for one that is playing the warning loop.
    // A source that merely holds the clip doesn't count.
    const auto ticks = [] {
        return std::ranges::any_of(
            Game::Sound->Owner()->GetAll<AudioSource>(), [](const AudioSource* source) {
                return source->IsPlaying() && source->Clip().Path().ends_with("kx_time_is_running_out_loop");
            });
    };
    EXPECT_FALSE(ticks());
    OutOfMoves();
    EXPECT_TRUE(ticks());
    Simulation::Answer("advert", {.delay = 3});
    hand.Tap("AdvertButton");
    hand.Wait(1);
    // One second into an advert of three, so the warning has to be silent while it plays.
    EXPECT_FALSE(ticks());
    hand.WaitUntil("the seconds", [] { return Attempt().Moves > 0; });
    hand.Wait(1);
    EXPECT_TRUE(ticks());
    hand.WinLevel();
    hand.Wait(1);
    EXPECT_FALSE(ticks());
}
