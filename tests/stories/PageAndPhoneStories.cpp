/*
 * Plays one account in turn on a phone and in browsers, and checks which saved game goes on and
 * that what was paid arrives once. The phone creates the account and its uid is remembered; each
 * page is then opened with that uid. Stories end a game by leaving it, which gives it time to
 * reach the server, or by killing it, which cuts it off in the middle of something. Devices keep
 * their own saved games between visits, and the checks mostly come after the next opening.
 */
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "engine/time/Engine.h"
#include "events/passes/GlobalPasses.h"
#include "events/passes/UserPassCafe.h"
#include "net/IServiceProvider.h"
#include "net/operations/UserOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/OfferPayments.h"
#include "profile/UserData.h"
#include "standin/InProcessTransport.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"

// One player, with a phone and with a social network's page in one or two browsers.

namespace {
class PageAndPhoneStory : public StoryTest {
protected:
    /// The phone has come to this level, and the server knows.
    void StartAt(int level) {
        // The uid has to be read while the game runs. OpenPage and Account need it, so this comes
        // first in every story.
        hand.StartAt(level);
        _uid = Game::User->Uid();
        hand.ReachMenu();
        hand.Wait(5);
        hand.Quit();
    }
    void OpenPage(const char* browser = "browser") {
        // Ten minutes lie between two visits, so the later game is clearly the later one. The game
        // before must have been left or killed already.
        hand.Pass(Hand::Minutes(10));
        hand.SwitchTo(browser, false);
        hand.Launch();
        hand.OpenPage(_uid);
        hand.WaitUntilEntered();
        hand.ReachMenu();
    }
    void OpenPhone() {
        hand.Pass(Hand::Minutes(10));
        hand.SwitchTo("phone");
        hand.Start();
        hand.ReachMenu();
    }
    void Leave() {
        // Five seconds for the server to hear what was done last. After a kill there is no such
        // time.
        hand.Wait(5);
        hand.Quit();
    }
    void WinOffline(int levels) {
        hand.SetOnline(false);
        while (levels-- > 0) hand.PlayLevel();
        // The game ends before the connection is back, so the levels stay in this device's saved
        // game and the server hears nothing of them yet.
        hand.Quit();
        hand.SetOnline(true);
    }
    /// 500 coins and three bombs, of which the game alone knows.
    static void BuyPack() {
        // Position 1 brings 500 coins by itself. The three bombs are named only in the payment
        // made here, not in the position that is paid for.
        const UserBankItem* position = UserBank::Position(1);
        Game::User->Bank->Buy(position, Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, position,
                                                                   6, std::vector<ItemCount>{{11, 3}}));
    }
    // Because the position is that of the pack, the price can't tell the two purchases apart.
    static void BuyCoins() { // the same product
        const UserBankItem* position = UserBank::Position(1);
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
    }
    /// The page ends between the payment and its goods.
    void PayOnPageAndDie(void (*buy)()) {
        // Payments of earlier rounds are still counted, so the wait is for one more than before,
        // not for the first.
        const std::size_t before = SimulatedHostPage::Payments().Count();
        buy();
        hand.WaitUntil("the payment", [&] { return SimulatedHostPage::Payments().Count() > before; });
        hand.Kill();
    }
    // Finds nothing before StartAt has set the uid, and the result is used without a check.
    StandInAccount& Account() const { return *hand.Server().Accounts.Find(_uid); }

private:
    std::string _uid;
};
} // namespace

TEST_F(PageAndPhoneStory, WhatWasWonOnAPageWithoutAConnectionStaysThoughThePhoneIsPlayedMeanwhile) {
    StartAt(6);
    OpenPage();
    WinOffline(2);
    OpenPhone();
    hand.PlayLevel();
    Leave();
    OpenPage();
    // The page has gone from 6 to 8 while the phone went from 6 to 7. The page's 8 must win here,
    // and on the phone afterwards.
    EXPECT_EQ(Game::User->Level(), 8);
    Leave();
    OpenPhone();
    EXPECT_EQ(Game::User->Level(), 8);
}

TEST_F(PageAndPhoneStory, APageThatHearsOfANewNameIsNotTakenForTheOnePlayedLast) {
    StartAt(6);
    OpenPage();
    hand.SetOnline(false);
    hand.Give(Item::BOMB_TNT, 1);
    // Still offline, so the bomb is known to this browser alone and its saved game differs from
    // the server's.
    Leave();
    hand.SetOnline(true);
    OpenPhone();
    hand.Give(Item::MONEY1, 1000);
    const int coins = Saved(Item::MONEY1);
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
    Leave();
    OpenPage();
    // The page must take over the phone's coins. Hearing the new name must not make its own older
    // game look like the latest.
    EXPECT_EQ(Saved(Item::MONEY1), coins);
    EXPECT_EQ(Game::User->FirstName(), "Robin");
}

TEST_F(PageAndPhoneStory, ATabThatWasLeftOpenTakesNothingBackThatWasWonElsewhere) {
    StartAt(6);
    OpenPage();
    hand.Wait(5);
    const int coins = Saved(Item::MONEY1);
    // Meanwhile, in another browser.
    ++Account().SessionKey;
    hand.Pass(60);
    ServerUser& elsewhere = *Account().Profile;
    elsewhere.Items->AddItem(Game::Static->Items->Money1(), 2000);
    elsewhere.LastActionTime = hand.Now();
    Account().AddSaveId();
    hand.Pass(60);
    hand.Tap("BtnPlay");
    // The tab learns of it when it next does something. It must then end itself instead of sending
    // its older game.
    hand.WaitUntil("word of it", [] { return Hand::SeesText("Open it again to go on"); });
    hand.Tap("GreenButton");
    hand.WaitUntil("the end", &Engine::Quitting);
    hand.Quit();
    OpenPage();
    EXPECT_EQ(Saved(Item::MONEY1), coins + 2000);
}

TEST_F(PageAndPhoneStory, TheLowerGameThatWasChosenOnThePhoneGoesOnInThePage) {
    StartAt(6);
    hand.SwitchTo("phone");
    hand.Start();
    hand.ReachMenu();
    // The phone now has 7 and has told nobody, while the page goes on from 6 to 8.
    WinOffline(1);
    OpenPage();
    hand.PlayLevel();
    hand.PlayLevel();
    Leave();
    hand.SwitchTo("phone");
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    // Cancel keeps the phone's own game, the lower one with level 7. The page must follow that
    // choice though it has 8 itself.
    hand.Tap("CancelButton");
    // First the old game has to go. Otherwise the next wait could be content with the game from
    // before the reload.
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    Leave();
    OpenPage();
    EXPECT_EQ(Game::User->Level(), 7);
}

TEST_F(PageAndPhoneStory, APassThatWasJustJoinedOnAPageIsStillJoinedWhenThatIsOpenedAgain) {
    StartAt(32);
    OpenPage();
    hand.Wait(5);
    // The page never learns whether its upload arrived. The pass is joined in that state and the
    // game killed at once, so what this browser has saved must bring the pass back.
    hand.Connection().Once(Mischief::LosingAnswer, "profile");
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
    hand.Wait(2);
    GlobalPasses::CurrentCafe()->StartEvent();
    hand.Kill();
    OpenPage();
    EXPECT_TRUE(GlobalPasses::CurrentCafe()->IsInited());
}

TEST_F(PageAndPhoneStory, WhatWasPaidOnAPageComesInAnotherBrowserThoughThePhoneWasOpenedFirst) {
    StartAt(6);
    OpenPage();
    const int bombs = Saved(Item::BOMB_TNT);
    BuyPack();
    // The first payment of this story, so any count above zero will do.
    hand.WaitUntil("the payment", [] { return SimulatedHostPage::Payments().Count() > 0; });
    hand.Kill();
    OpenPhone();
    Leave();
    // This browser has no saved game of the first one, so the bombs can't come from there.
    OpenPage("another browser");
    hand.Wait(10);
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3);
}

TEST_F(PageAndPhoneStory, APackThatWasPaidOnAPageComesThoughThePhoneBuysCoinsAtItsPriceFirst) {
    StartAt(6);
    OpenPage();
    const auto [coins, bombs] = std::pair(Saved(Item::MONEY1), Saved(Item::BOMB_TNT));
    PayOnPageAndDie(&BuyPack);
    OpenPhone();
    BuyCoins();
    hand.Wait(5);
    // The phone has bought coins at the same price. It must get just those and not the bombs of
    // the page's pack.
    EXPECT_EQ(Saved(Item::BOMB_TNT), bombs);
    Leave();
    OpenPage("another browser");
    hand.Wait(10);
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3);
    // 500 coins from the pack and 500 from the phone's own purchase.
    EXPECT_EQ(Saved(Item::MONEY1), coins + 1000);
}

TEST_F(PageAndPhoneStory, WhatTwoGamesHaveBegunToBuyAtOnePriceComesWhicheverGoesOn) {
    StartAt(6);
    for (const char* answer : {"CancelButton", "LoadButton"}) {
        SCOPED_TRACE(answer);
        OpenPage();
        hand.Wait(5);
        const auto [coins, bombs] = std::pair(Saved(Item::MONEY1), Saved(Item::BOMB_TNT));
        PayOnPageAndDie(&BuyPack);
        hand.SwitchTo("phone");
        // Offline, the phone can't hear of the page's payment before it begins its own.
        hand.SetOnline(false);
        hand.Start();
        hand.ReachMenu();
        // Makes the two saved games differ, so that the player is asked which to keep.
        hand.Give(Item::TOKEN, 1); // that the page lacks
        BuyCoins();
        hand.Wait(2);
        hand.Kill();
        hand.SetOnline(true);
        hand.Start();
        hand.WaitFor<ChooseSaveWindow>();
        hand.Tap(answer);
        hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
        hand.WaitUntilEntered();
        hand.Wait(5);
        Leave();
        OpenPage("another browser");
        hand.Wait(10);
        hand.ReachMenu();
        // The same for either answer: the choice decides about the game, never about what was
        // paid.
        EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3);
        EXPECT_EQ(Saved(Item::MONEY1), coins + 1000);
        Leave();
        // The phone catches up with the last browser before the next round begins.
        OpenPhone();
        Leave();
    }
}

TEST_F(PageAndPhoneStory, APackThatWasPaidOnAPageOutlastsTheEndOfAnEqualPurchaseOnThePhone) {
    Expect("Query Error");
    StartAt(6);
    OpenPhone();
    const int bombs = Saved(Item::BOMB_TNT);
    // The phone gets its coins but never hears that the server has them, so the purchase stays
    // open at the store when the game is killed.
    for (int upload = 0; upload < 99; ++upload) hand.Connection().Once(Mischief::LosingAnswer, "profile");
    BuyCoins();
    hand.Wait(5);
    hand.Kill(); // before the store has heard that they have come
    Simulation::AlwaysAnswer("store start", {SimulatedAnswer::Ending::Never}); // no page has one
    OpenPage();
    PayOnPageAndDie(&BuyPack);
    Simulation::AlwaysAnswer("store start", {});
    OpenPhone();
    hand.PlayLevel();
    Leave();
    OpenPage("another browser");
    hand.Wait(10);
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3);
    // The phone's coins and the page's pack are two payments. Finishing the first must not finish
    // the second along with it.
    EXPECT_EQ(Game::User->Bank->PayCount, 2);
}

TEST_F(PageAndPhoneStory, WhatWasBoughtElsewhereComesOnceToThePageWhoseLevelsGoOn) {
    StartAt(6);
    OpenPage("one browser");
    // This browser is now two levels ahead without the server knowing, so its game and the
    // purchases made elsewhere have to be brought together.
    WinOffline(2);
    const int bombs = 3; // of a new player
    const std::pair<const char*, std::function<void()>> places[] = {
        {"phone", [this] { OpenPhone(); }}, {"another browser", [this] { OpenPage("another browser"); }}};
    int packs = 0;
    for (const auto& [place, open] : places) {
        SCOPED_TRACE(place);
        open();
        BuyPack();
        hand.Wait(5);
        hand.ReachMenu();
        // Counts the pack before comparing: 3 + 3 * 1 = 6 bombs on the phone, then 3 + 3 * 2 = 9
        // in the other browser.
        EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3 * ++packs);
        Leave();
    }
    // Each place is opened twice. The first time shows that level 8 and both packs have come
    // together, the second that nothing is added again.
    for (int time = 0; time < 2; ++time) {
        for (const auto& open : {std::function<void()>([this] { OpenPage("one browser"); }), places[0].second,
                                 places[1].second}) {
            open();
            hand.Wait(10);
            hand.ReachMenu();
            EXPECT_EQ(Game::User->Level(), 8);
            EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3 * packs);
            EXPECT_EQ(Game::User->Bank->PayCount, packs);
            EXPECT_TRUE(IsAtRest());
            Leave();
        }
    }
}

TEST_F(PageAndPhoneStory, ThePassThatWasPaidOnAPageIsInAnotherBrowserThoughThePhoneIsPlayedFirst) {
    StartAt(32);
    OpenPage();
    GlobalPasses::CurrentCafe()->StartEvent();
    hand.Wait(5);
    hand.ReachMenu();
    GlobalPasses::CurrentCafe()->BuyPremium();
    hand.WaitUntil("the payment", [] { return SimulatedHostPage::Payments().Count() > 0; });
    hand.Kill();
    OpenPhone();
    hand.PlayLevel();
    Leave();
    OpenPage("another browser");
    hand.Wait(10);
    hand.ReachMenu();
    // The phone has played a level since the payment, and its game must not push the paid pass
    // out.
    EXPECT_TRUE(GlobalPasses::CurrentCafe()->IsPremiumActive);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
    Leave();
    OpenPage();
    EXPECT_TRUE(GlobalPasses::CurrentCafe()->IsPremiumActive);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
    Leave();
    OpenPhone();
    EXPECT_TRUE(GlobalPasses::CurrentCafe()->IsPremiumActive);
}

TEST_F(PageAndPhoneStory, GoodsOfWhichTheServerHasNotHeardComeOnceWithTheGameThatGoesOn) {
    Expect("code=500");
    StartAt(6);
    OpenPage();
    const int bombs = Saved(Item::BOMB_TNT);
    BuyPack();
    hand.WaitUntil("the payment", [] { return SimulatedHostPage::Payments().Count() > 0; });
    // From here on the server takes no game, so the bombs are in this browser alone when it is
    // killed.
    for (int i = 0; i < 99; ++i) hand.Connection().Once(Mischief::Failing, "profile");
    hand.Wait(3);
    EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3);
    hand.Kill();
    OpenPhone();
    hand.PlayLevel();
    Leave();
    // The first browser has the goods in its own saved game, the other one doesn't. Both must show
    // the phone's level 7 and three bombs more, not six, also when the first is opened again.
    for (const char* browser : {"browser", "other", "browser"}) {
        OpenPage(browser);
        hand.Wait(10);
        hand.ReachMenu();
        EXPECT_EQ(Game::User->Level(), 7);
        EXPECT_EQ(Saved(Item::BOMB_TNT), bombs + 3);
        EXPECT_EQ(Game::User->Bank->PayCount, 1);
        Leave();
    }
}
