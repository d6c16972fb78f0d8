/*
 * Pays at a simulated store and breaks the way from payment to goods at different points: by
 * killing the game, losing the connection, installing anew, changing the device or signing in. A
 * purchase stays open at the store until the game closes it, and what is open outlives both the
 * game and its installation. The stories therefore look at two things, whether a purchase is still
 * open and what the player owns. The helpers move one player between devices, and a story often
 * notes the coins and bombs first and expects an exact sum at the end.
 */
#include "stories/Instants.h"
#include "stories/SignInStory.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/device/SimulatedStore.h"
#include "engine/device/Simulation.h"
#include "engine/time/Engine.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/IServiceProvider.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PaymentOperations.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferLadder.h"
#include "offers/kinds/UserOfferPack.h"
#include "offers/payments/BankPayments.h"
#include "offers/store/AbstractStorePurchases.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/local/ProfileStore.h"
#include "social/AccountSwitch.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"
#include "ui/windows/menu/account/LoadProfileWindow.h"

// Whatever was paid is there, whichever device and whichever saved game the player goes on with, and nowhere
// else.

namespace {
class PaidStory : public SignInStory {
protected:
    // Stops before the game is entered. Stories in which a window asks for a choice first must use
    // this, as Start would wait for a menu that doesn't come.
    void Launch() { SignInStory::Launch(_device); }
    void Start() {
        Launch();
        hand.WaitUntilEntered();
        hand.ReachMenu();
    }
    void StartAt(int level) {
        // The level is set before the launch, so the game begins with it.
        hand.SkipTo(level);
        Start();
    }
    void Reload() {
        Game::Reload(false, true);
        WaitForReload();
    }
    void SwitchTo(const std::string& device, bool isSignedInWhenNew = true) {
        // The running game is killed, not left, so whatever it has not sent yet stays behind on
        // its device. The new name is remembered for the next launch.
        if (hand.IsRunning()) hand.Kill();
        hand.SwitchTo(_device = device, isSignedInWhenNew);
    }
    void InstallAnew() {
        if (hand.IsRunning()) hand.Kill();
        // What the store has open is still there afterwards, and so is the server's account. The
        // game itself starts without a memory.
        hand.ForgetAllButServer();
    }

    // Position 1 brings 500 coins and position 2 brings 3000; the sums in the stories rest on
    // these.
    static void BuyCoins(int id = 1) {
        const UserBankItem* position = UserBank::Position(id);
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
    }
    /// 2000 coins and two bombs, which only the offer knows: its position is a price without goods.
    void BuyPack() const {
        hand.Offer(UserOfferStarterKit::TYPE);
        Game::User->Offers->GetByType<UserOfferStarterKit>()->Buy();
    }
    /// The game ends between the payment and its check.
    void PayForPackAndDie() {
        // Has to be set before the purchase. The check then gets no answer, so the purchase is
        // still open when the game is killed.
        hand.Connection().Once(Mischief::Silent, "check_payment");
        BuyPack();
        hand.WaitUntil("the payment", &IsAnyOpen);
        hand.Wait(1);
        hand.Kill();
    }

    /// Each has won something that the other lacks. Gives the tablet's coins.
    int BuyCoinsOnPhoneThatTabletLacks() {
        // The phone's game reaches the server first, so the tablet starts from the same one.
        StartAt(7);
        hand.Wait(10);
        SwitchTo("tablet");
        Start();
        hand.SetOnline(false);
        hand.Give(Item::TOKEN, 1);
        hand.Wait(1);
        const int coins = Saved(Item::MONEY1);
        // The tablet is killed before the connection returns. Its token is never sent, and the two
        // games have parted.
        SwitchTo("phone");
        hand.SetOnline(true);
        Start();
        BuyCoins();
        hand.Wait(1);
        WaitUntilClosed();
        hand.Wait(10);
        // Read before the phone bought, so the phone has 500 coins more than this.
        return coins;
    }
    void GoOnWithTablet() {
        SwitchTo("tablet");
        Launch();
        // The saved games differ, so the choice comes before the menu. Cancel goes on with the
        // tablet's own game, which lacks what the phone has bought, and the next check is answered
        // late.
        hand.WaitFor<ChooseSaveWindow>(60);
        hand.Connection().Once(Mischief::Late, "check_payment");
        hand.Tap("CancelButton");
        hand.Wait(1);
    }

    static bool IsAnyOpen() {
        // The positions that these stories buy at. A purchase at a position that isn't listed
        // would count as closed.
        return std::ranges::any_of(std::array{1, 2, 101, 110, 111}, [](int position) {
            return SimulatedStore::IsOpen(UserBank::Position(position)->ProductId());
        });
    }
    void WaitUntilClosed() {
        // During a reload nothing can be said yet, so the game must be loaded as well. The second
        // afterwards lets what follows the closing settle.
        hand.WaitUntil("all that was paid", [] { return Game::IsLoaded && !IsAnyOpen(); }, 90);
        hand.Wait(1);
    }
    /// In coins and bombs.
    static std::pair<int, int> Owned() { return {Saved(Item::MONEY1), Saved(Item::BOMB_TNT)}; }

private:
    std::string _device = "phone";
};
} // namespace

TEST_F(PaidStory, APurchaseThatIsCheckedWhileTheGameLoadsAnewComesAfterwards) {
    StartAt(7);
    for (const double reloadBefore : {0.1, 0.2, 0.4, 0.8}) {
        SCOPED_TRACE(reloadBefore);
        const int coins = Saved(Item::MONEY1);
        hand.Connection().Once(Mischief::Late, "check_payment");
        BuyCoins();
        hand.WaitUntil("the payment", &IsAnyOpen);
        // The answer is due after LateSeconds, so with 0.1 the reload begins about a tenth of a
        // second before it, and with 0.8 well ahead of it.
        hand.Wait(InProcessTransport::LateSeconds - reloadBefore);
        Reload();
        WaitUntilClosed();
        EXPECT_GT(Saved(Item::MONEY1), coins);
    }
}

TEST_F(PaidStory, WhatWasPaidOnAPhoneThatDiesComesOnTheTablet) {
    StartAt(7);
    hand.Wait(10); // the server has the game
    // Load takes the server's game and Cancel keeps the tablet's. The purchase was made in the
    // former, and must come to either.
    for (const char* button : {"LoadButton", "CancelButton"}) {
        SCOPED_TRACE(button);
        SwitchTo("tablet");
        Start();
        hand.SetOnline(false);
        hand.Give(Item::TOKEN, 1); // that the phone lacks
        hand.Wait(1);
        // The phone's game has the same coins and bombs, as the two differ only in tokens. So one
        // sum serves for both answers.
        const auto [coins, bombs] = Owned();

        SwitchTo("phone");
        hand.SetOnline(true);
        Start();
        hand.Give(Item::TOKEN, 1);
        hand.Wait(10);
        PayForPackAndDie();

        SwitchTo("tablet");
        Launch();
        hand.WaitFor<ChooseSaveWindow>(60);
        hand.Wait(10);
        EXPECT_TRUE(IsAnyOpen()) << "nothing is checked before the choice";
        // A reload in front of the open question must bring the question back and lose nothing.
        Reload();
        hand.WaitFor<ChooseSaveWindow>(60);
        hand.Tap(std::string("ChooseSaveWindow/") + button);
        hand.Wait(1);
        WaitUntilClosed();
        EXPECT_EQ(Owned(), std::pair(coins + 2000, bombs + 2));
        hand.Wait(10);
    }
}

TEST_F(PaidStory, AStepOfTheLadderThatWasPaidOnTheTabletIsTakenOnThePhoneToo) {
    const auto ladder = [] { return Game::User->Offers->GetByType<UserOfferLadder>(); };
    StartAt(17);
    hand.Offer(UserOfferLadder::TYPE);
    // Two steps are taken on the phone without paying, and the server hears of them before the
    // tablet starts.
    for (const int step : {1, 2}) ladder()->DropItems(ladder()->Steps[step]);
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    SwitchTo("tablet");
    Start();
    hand.Kill();
    Launch();
    hand.Connection().Once(Mischief::Silent, "server"); // so it never hears what is bought
    hand.WaitUntilEntered();
    // A copy, since its id is still compared after several restarts, when the ladder it came from
    // is gone.
    const LadderStep next = ladder()->Chain().front();
    ladder()->BuyItems(next.PackId, next.Id);
    hand.WaitUntil("the payment", &IsAnyOpen);

    // The phone comes first, so the step has to reach a device that didn't pay. The later rounds
    // show that neither device gets the 1000 coins twice.
    for (const char* device : {"phone", "tablet", "phone"}) {
        SCOPED_TRACE(device);
        SwitchTo(device);
        Start();
        WaitUntilClosed();
        hand.Wait(10);
        EXPECT_EQ(Saved(Item::MONEY1), coins + 1000);
        EXPECT_EQ(ladder()->LastBuyItemId, next.Id);
    }
}

TEST_F(PaidStory, WhatWasPaidBeforeTheGameWasInstalledAnewComesWithEitherAnswer) {
    for (const char* answer : {"BtnYes", "BtnNo"}) {
        SCOPED_TRACE(answer);
        StartAt(7);
        hand.Wait(10);
        const auto [coins, bombs] = Owned();
        PayForPackAndDie();
        InstallAnew();
        Launch();
        hand.WaitFor<LoadProfileWindow>(60);
        hand.Wait(10);
        EXPECT_TRUE(IsAnyOpen()) << "nothing is checked before the answer";
        // What the new game owns while the question is still open, needed for the answer "BtnNo".
        const auto [newCoins, newBombs] = Owned();
        hand.Tap(answer);
        hand.Wait(1);
        WaitUntilClosed();
        const bool isEarlier = answer == std::string("BtnYes");
        // 2000 coins and two bombs are added to whichever game goes on: to the earlier one after
        // "BtnYes", to the new one after "BtnNo".
        EXPECT_EQ(Owned(),
                  std::pair((isEarlier ? coins : newCoins) + 2000, (isEarlier ? bombs : newBombs) + 2));
        InstallAnew();
        // The button's name serves as the name of a device not used so far, so the second round
        // starts on a fresh one.
        SwitchTo(answer);
    }
}

TEST_F(PaidStory, AnEarlierGameIsOfferedForItsPurchasesAlone) {
    Launch();
    // No level is won here. The coins are all that sets this game apart from a new one, and it
    // must be offered all the same.
    hand.WaitUntilEntered();
    BuyCoins();
    WaitUntilClosed();
    const int coins = Saved(Item::MONEY1);
    InstallAnew();
    Launch();
    hand.WaitFor<LoadProfileWindow>(60);
    hand.Tap("BtnYes");
    hand.Wait(10);
    EXPECT_EQ(Saved(Item::MONEY1), coins);
}

TEST_F(PaidStory, GoodsThatTheServerHasNotSeenOutliveTheInstallation) {
    StartAt(7);
    hand.Wait(10);
    const auto [coins, bombs] = Owned();
    const auto cutOff = [this](const Operation& operation, const BaseResponse&) {
        // The connection goes as soon as the payment is answered. The goods then arrive on the
        // device, but the saved game can't reach the server any more.
        if (operation.Is<PaymentOperation>()) hand.SetOnline(false);
    };
    Subscription cuttingOff = OperationWatch::Answered.Add(log, cutOff);
    BuyPack();
    hand.WaitUntil("the goods", [&] { return Saved(Item::BOMB_TNT) == bombs + 2; });
    hand.Wait(20);
    EXPECT_TRUE(IsAnyOpen()) << "only this device has the goods";
    // Ended before the connection returns, or the next answered payment would cut it off again.
    cuttingOff.End();
    InstallAnew();
    hand.SetOnline(true);
    Launch();
    hand.WaitFor<LoadProfileWindow>(60);
    hand.Tap("BtnYes");
    hand.Wait(1);
    WaitUntilClosed();
    // The installation with the goods is gone. They come once more from the open purchase, and not
    // on top of a first delivery.
    EXPECT_EQ(Owned(), std::pair(coins + 2000, bombs + 2));
}

TEST_F(PaidStory, WhatAPackBringsNeedsNoServerOnceItIsPaid) {
    StartAt(7);
    hand.Wait(10);
    const auto [coins, bombs] = Owned();
    bool isCredited = false;
    Subscription ending = OperationWatch::Asked.Add(log, [&](const Operation& operation) {
        // The first payment operation only sets the mark. If the game asks for the meta payment
        // after that, the plug is pulled at that very question, so goods that needed its answer
        // would never come.
        if (isCredited && operation.Is<GetMetaPaymentOperation>()) hand.PullPlug();
        isCredited |= operation.Is<PaymentOperation>();
    });
    BuyPack();
    hand.WaitUntil("the goods", [&] { return Owned() != std::pair(coins, bombs); });
    ending.End();
    hand.Kill();
    Launch();
    // In the second run the checks fail as well. The goods must already be in the saved game, and
    // be counted as one payment.
    for (int question = 0; question < 99; ++question)
        hand.Connection().Once(Mischief::Failing, "check_payment");
    hand.WaitUntilEntered();
    hand.Wait(5);
    EXPECT_EQ(Owned(), std::pair(coins + 2000, bombs + 2));
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
}

TEST_F(PaidStory, APaymentStaysOpenWhileTheServerTakesNoGame) {
    Expect("Query Error");
    StartAt(7);
    hand.Wait(10);
    int coins = Saved(Item::MONEY1);
    for (const Mischief mischief : {Mischief::Refusing, Mischief::Failing}) {
        SCOPED_TRACE(static_cast<int>(mischief));
        // More refusals than the game will try within the minute, so no upload gets through while
        // the purchase is watched.
        for (int upload = 0; upload < 99; ++upload) hand.Connection().Once(mischief, "profile");
        BuyCoins();
        hand.Wait(60);
        EXPECT_TRUE(IsAnyOpen()) << "only this device has the goods";
        InstallAnew();
        Launch();
        hand.WaitFor<LoadProfileWindow>(60);
        hand.Tap("BtnYes");
        hand.Wait(1);
        WaitUntilClosed();
        // Raises the sum as it compares: 500 more in the first round, 1000 more in the second.
        EXPECT_EQ(Saved(Item::MONEY1), coins += 500);
        hand.Wait(10);
    }
}

TEST_F(PaidStory, WhoBuysTheSameAgainWhileTheServerTakesNoGameGetsBoth) {
    Expect("Query Error");
    StartAt(7);
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    const auto refuseGames = [this] {
        for (int upload = 0; upload < 99; ++upload) hand.Connection().Once(Mischief::Refusing, "profile");
    };
    // Set again after the relaunch below, before the game is entered, so that the second run can't
    // upload either.
    refuseGames();
    for (int time = 1; time <= 3; ++time) {
        BuyCoins();
        hand.Wait(3);
        hand.ReachMenu();
        EXPECT_EQ(Saved(Item::MONEY1), coins + time * 500);
        EXPECT_TRUE(IsAnyOpen());
        // The break falls after the second purchase. The first two are then left open by an
        // earlier run when the third is made.
        if (time != 2) continue;
        hand.Kill(); // what an earlier run has left open is bought again, too
        Launch();
        refuseGames();
        hand.WaitUntilEntered();
        hand.ReachMenu();
    }
    hand.Kill();
    Start();
    WaitUntilClosed();
    // Three times 500, and three payments. This start sets no new refusals, so the server can take
    // the game and the store can close.
    EXPECT_EQ(Saved(Item::MONEY1), coins + 1500);
    EXPECT_EQ(Game::User->Bank->PayCount, 3);
}

TEST_F(PaidStory, BothOfTwoEqualPurchasesComeToAnOlderGameAlsoWhileTheServerTakesNone) {
    Expect("Query Error");
    StartAt(7);
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    for (int upload = 0; upload < 99; ++upload) hand.Connection().Once(Mischief::Refusing, "profile");
    for (int time = 0; time < 2; ++time) {
        BuyCoins();
        hand.Wait(3);
        hand.ReachMenu();
    }
    hand.Wait(100); // the server is asked ever less often
    // A prepared answer that tells of another game, which brings up the choice. Loading it gives
    // up the game in which both purchases were made.
    hand.Connection().AddOnce(R"({"profile_changed":true,"remote_profile":{"level":7,"money":50}})",
                              "info_server");
    Game::GetServerUserInfo();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    WaitForReload();
    hand.Wait(15);
    // The server still has no game with the goods, so the store must not close. The coins of both
    // purchases have to be there already.
    EXPECT_TRUE(IsAnyOpen());
    EXPECT_EQ(Saved(Item::MONEY1), coins + 1000);
}

TEST_F(PaidStory, OfTwoEqualPurchasesNeitherWaitsForTheNextStart) {
    const int coins = BuyCoinsOnPhoneThatTabletLacks();
    // The first purchase is closed and the second stays unchecked. The tablet's game has neither,
    // though they are of the same product.
    hand.Connection().Once(Mischief::Silent, "check_payment");
    BuyCoins();
    hand.WaitUntil("the payment", &IsAnyOpen);
    hand.Wait(1);

    GoOnWithTablet();
    WaitUntilClosed();
    hand.Wait(10);
    // Both come within the one run that GoOnWithTablet began, with no restart in between.
    EXPECT_EQ(Saved(Item::MONEY1), coins + 1000);
}

TEST_F(PaidStory, AnEqualPurchaseThatWaitsForAnotherPlayerKeepsNothingAway) {
    Expect("Another player is getting it");
    const int coins = BuyCoinsOnPhoneThatTabletLacks();
    StandInAccount& other = hand.Server().Accounts.Create();
    other.HasSignIn = true;
    Store& store = *OutsideServices::All().store;
    // The payload names the other player, so the store now holds a purchase of the same product
    // that isn't this player's.
    store.developerPayload = Json(Json::Map{{"uid", other.Uid}}).Print();
    store.Buy(UserBank::Position(1)->ProductId());
    hand.Wait(3);

    GoOnWithTablet();
    hand.Wait(15);
    EXPECT_TRUE(IsAnyOpen());
    // The phone's own 500 coins come. The other purchase stays open and brings nothing here.
    EXPECT_EQ(Saved(Item::MONEY1), coins + 500);
}

TEST_F(PaidStory, APageGivesWhatTheOfferHoldsAlsoWhenItHasLostWhatWasPaidFor) {
    StartAt(7);
    hand.Wait(10);
    const std::string uid = Game::User->Uid();
    hand.Kill();
    hand.Launch();
    hand.OpenPage(uid);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    const auto [coins, bombs] = Owned();
    // The purchase takes a second, so half a second later it is still under way. What it was for
    // is wiped out at that moment, and the goods have to be found through the offer.
    Simulation::Answer("buy", {.delay = 1});
    BuyPack();
    hand.Wait(0.5);
    Game::ServiceProvider->Data()->MetaPayments = {};
    hand.Wait(5);
    hand.ReachMenu();
    EXPECT_EQ(Owned(), std::pair(coins + 2000, bombs + 2));
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
}

TEST_F(PaidStory, WhatAGuestHasBoughtComesAlongOnce) {
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    InstallAnew();
    hand.SwitchTo("");
    SwitchTo("tablet");
    StartAt(5);
    // Eleven purchases of the same product, so 5500 coins have to move to the account.
    constexpr int times = 11;
    for (int time = 0; time < times; ++time) {
        BuyCoins();
        hand.Wait(1);
        WaitUntilClosed();
        hand.ReachMenu();
    }
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    HearThatItIsSaved();
    // Looks again after a restart, as goods carried over twice might show only then.
    for (int start = 0; start < 2; ++start) {
        hand.Wait(10);
        EXPECT_EQ(Saved(Item::MONEY1), coins + times * 500);
        hand.Kill();
        Start();
    }
}

TEST_F(PaidStory, WhatAGuestHasBoughtOutlastsEachEndOfTheGameOnTheWayToTheirAccount) {
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    const auto [coins, bombs] = Owned();
    // A guest this time: without the sign-in, the tablet's game has nothing to do with the account
    // on the phone.
    SwitchTo("tablet", false);
    StartAt(5);
    BuyPack();
    hand.Wait(1);
    WaitUntilClosed();
    hand.ReachMenu();

    const auto chooseAccount = [&] {
        SignIn();
        hand.WaitFor<ChooseSaveWindow>();
        hand.Tap("LoadButton");
        HearThatItIsSaved();
    };
    Instants instants(hand);
    std::string disk;
    // Looks at the three files at each line of the log, and keeps an instant whenever their joined
    // text differs from the last. Files that aren't there count as empty.
    Subscription watching = LogLines().Add(log, [&](const LogLine&) {
        std::string now;
        for (const char* file :
             {AccountSwitch::FileName, ProfileStore::DATA_FILE_NAME, UserRegisterData::REGISTER_DATA_FILE})
            now += Files::TryReadText(ProfileStore::PathOf(file)).value_or("");
        // Stores the new text and compares the old one in a single step, so the same state on disk
        // is kept once.
        if (std::exchange(disk, now) != now) instants.Keep();
    });
    chooseAccount();
    // Must end before the instants are played through, or the replays would add instants and the
    // loop would never run out.
    watching.End();
    for (std::size_t instant = 0; instant < instants.Count(); ++instant) {
        SCOPED_TRACE(instant);
        instants.ReturnTo(instant);
        Launch();
        hand.Wait(3);
        // The phone comes in between with the same store, so it has the chance to take the guest's
        // purchase away.
        SwitchTo("phone"); // under another account
        Start();
        SwitchTo("tablet");
        Start();
        // Below 14 the tablet is still in the guest's game: the game had ended too early for the
        // change, and the player signs in once more.
        if (Game::User->Level() < 14) chooseAccount();
        hand.Wait(10);
        EXPECT_EQ(Owned(), std::pair(coins + 2000, bombs + 2));
    }
}

TEST_F(PaidStory, WhatWasBoughtInAGameThatHasASignInOfItsOwnStaysThere) {
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    InstallAnew();
    SwitchTo("tablet");
    StartAt(5);
    BuyCoins();
    WaitUntilClosed();
    hand.ReachMenu();
    // Connecting has to wait until the adapter is changed. This gives the guest's game its own way
    // back, so its purchase need not move.
    Game::Social->Adapter->ChangeAdapter("vk").Then([] { MobileSocialConnector::Connect("vk"); });
    HearThatItIsSaved();
    MobileSocialConnector::Disconnect();
    WaitForReload();
    hand.ReachMenu();
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    HearThatItIsSaved();
    hand.Wait(10);
    // No 500 coins are added here, unlike for a guest without any sign-in.
    EXPECT_EQ(Saved(Item::MONEY1), coins) << "the other game is found again by its sign-in";
}

TEST_F(PaidStory, WhatWasBoughtOnTwoDevicesThatWentOnAsNewPlayersMeetsAgain) {
    for (const char* words : {"Wrong uid or key", "SSK Error"}) Expect(words);
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    SwitchTo("tablet");
    Start();
    const std::string uid = Game::User->Uid();
    int coins = 0;
    for (const char* device : {"tablet", "phone"}) {
        hand.Wait(10);
        SwitchTo(device);
        Launch();
        // Gone from the second round on, as both devices begin with the same uid. Deleting it
        // makes each of them go on as a new player.
        if (StandInAccount* account = hand.Server().Accounts.Find(uid))
            hand.Server().Accounts.Delete(*account);
        GoOnAsNewPlayer();
        Start();
        // Read anew on each device. What counts at the end is the phone's sum before its own
        // purchase.
        coins = Saved(Item::MONEY1);
        BuyCoins();
        hand.Wait(1);
        WaitUntilClosed();
        hand.ReachMenu();
    }
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    SwitchTo("tablet");
    Start();
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    HearThatItIsSaved();
    hand.Wait(10);
    // 500 coins from the tablet and 500 from the phone.
    EXPECT_EQ(Saved(Item::MONEY1), coins + 1000);
}

TEST_F(PaidStory, APurchaseThatWaitsForAnAnswerIsAskedAboutAlsoWhileAnotherIsConfirmed) {
    Expect("[PurchaseHandler] Exception");
    StartAt(7);
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    hand.Connection().Once(Mischief::Failing, "check_payment");
    BuyCoins();
    hand.Wait(3);
    // Two mishaps in a row: the next check fails and the one after it is answered late. The two
    // purchases share these checks, and neither may be forgotten for the other.
    hand.Connection().Once(Mischief::Failing, "check_payment");
    hand.Connection().Once(Mischief::Late, "check_payment"); // when the first would be asked about once more
    BuyCoins(2);
    WaitUntilClosed();
    // 500 for the first and 3000 for the second.
    EXPECT_EQ(Saved(Item::MONEY1), coins + 3500);
}

TEST_F(PaidStory, AQuestionThatAReloadCutsOffHoldsUpNoPurchaseForEver) {
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    InstallAnew();
    Launch();
    hand.WaitFor<LoadProfileWindow>(60);
    // Each of the two windows, this one and the choice below, has a reload come while it waits for
    // an answer. Purchases must not go on waiting for it.
    Reload();
    hand.WaitFor<LoadProfileWindow>(60);
    InstallAnew();
    hand.SwitchTo("");
    SwitchTo("tablet");
    StartAt(5);
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    Reload();
    hand.ReachMenu();
    const int coins = Saved(Item::MONEY1);
    BuyCoins();
    hand.Wait(10);
    EXPECT_EQ(Saved(Item::MONEY1), coins + 500);
    EXPECT_FALSE(IsAnyOpen());
}

TEST_F(PaidStory, ASignInThatIsNeverAnsweredHoldsUpNothingThatIsPaid) {
    StartAt(16);
    // The sign-in stays under way for the whole story, and both purchases below are made in that
    // state.
    Simulation::Answer("sign in", {SimulatedAnswer::Ending::Never});
    SignIn();
    hand.ReachMenu();
    const int coins = Saved(Item::MONEY1);
    BuyCoins();
    hand.Wait(5);
    EXPECT_EQ(Saved(Item::MONEY1), coins + 500);

    // Giving adds to the sum, so the difference brings it to exactly 100. With 600 coins that is
    // -500.
    hand.Give(Item::MONEY1, 100 - Saved(Item::MONEY1));
    hand.Offer("fa");
    hand.EnterLevel();
    hand.RunOutOfMoves();
    hand.Tap("FirstAidPanel/BuyButton");
    hand.Wait(5);
    // The paid moves have to arrive in the running level, not after it.
    EXPECT_GT(Game::PlayField->Stats()->Moves, 0);
}

TEST_F(PaidStory, ASignInThatIsAnsweredLateCostsNothingThatIsPaid) {
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    SwitchTo("tablet", false);
    StartAt(5);
    const int coinsHere = Saved(Item::MONEY1);
    // While the store asks, while the server checks it, while the store hasn't closed it, and later.
    const std::vector<std::pair<float, bool>> answers{{0.5f, false}, {1.5f, false}, {2.5f, true}, {5, true}};
    Instants instants(hand);
    // The same state is kept once for each answer, so every round starts from an equal game.
    for (std::size_t answer = 0; answer < answers.size(); ++answer) instants.Keep();
    for (std::size_t answer = 0; answer < answers.size(); ++answer) {
        const auto [time, isGivenBefore] = answers[answer];
        SCOPED_TRACE(time);
        instants.ReturnTo(answer);
        Start();
        // The extra second is spent before the purchase begins, so the time counts from the
        // purchase.
        Simulation::Answer("sign in", {.delay = 1 + time});
        Simulation::Answer("buy", {.delay = 1});
        SignIn();
        hand.Wait(1);
        // The store answers after one second and the server one second later, so the coins are due
        // at about 2. At 1.4 they can't be there, at 2.4 they must be.
        hand.Connection().Delay = 1;
        BuyCoins();
        hand.Wait(time - 0.1);
        EXPECT_EQ(Saved(Item::MONEY1) > coinsHere, isGivenBefore);
        hand.WaitFor<ChooseSaveWindow>();
        hand.Tap("LoadButton");
        HearThatItIsSaved();
        WaitUntilClosed();
        // Waits for at least the sum and then compares exactly, so coins that came twice would be
        // noticed.
        hand.WaitUntil("the coins", [&] { return Saved(Item::MONEY1) >= coins + 500; });
        EXPECT_EQ(Saved(Item::MONEY1), coins + 500);
    }
}

TEST_F(PaidStory, ANewcomerOnAnotherDeviceTakesNoPurchaseFromWhoeverIsGettingIt) {
    Expect("Another player is getting it");
    StartAt(7);
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    // The server has taken the check but the phone doesn't hear it. The purchase now belongs to
    // this player, though it is still open.
    hand.Connection().Once(Mischief::LosingAnswer, "check_payment");
    BuyCoins();
    hand.Wait(2);
    SwitchTo("tablet");
    hand.ForgetAllButServer(); // it belongs to somebody else
    StartAt(5);
    hand.Wait(20);
    // The newcomer sees the same open purchase and must neither get it nor close it, or the phone
    // would find nothing left.
    EXPECT_TRUE(IsAnyOpen());
    SwitchTo("phone");
    Start();
    WaitUntilClosed();
    EXPECT_EQ(Saved(Item::MONEY1), coins + 500);
}

TEST_F(PaidStory, WhatAParentHasPaidWaitsForThemOnTheChildsPhoneToo) {
    Expect("Another player is getting it");
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    SwitchTo("new phone");
    InstallAnew();
    SwitchTo("phone"); // it is the child's now
    InstallAnew();
    Launch();
    hand.WaitFor<LoadProfileWindow>(60);
    // The answer makes this a new player's game, while the parent's account stays on the server.
    hand.Tap("BtnNo");
    hand.Wait(10);
    hand.Quit();
    StartAt(5);

    SwitchTo("new phone");
    StartAt(5);
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    HearThatItIsSaved();
    hand.Wait(10);
    const auto [coins, bombs] = Owned();
    PayForPackAndDie();

    SwitchTo("phone");
    Start();
    // The store shows the parent's open purchase on this phone too. Neither waiting nor buying the
    // same pack may change what the child owns.
    const auto ofChild = Owned();
    hand.Wait(20);
    BuyPack();
    hand.WaitUntil("word of it", [] { return Hand::SeesText("Somebody else's purchase"); });
    EXPECT_EQ(Owned(), ofChild);
    EXPECT_TRUE(IsAnyOpen());

    SwitchTo("new phone");
    Start();
    WaitUntilClosed();
    // One pack: the child's attempt has neither used it up nor doubled it.
    EXPECT_EQ(Owned(), std::pair(coins + 2000, bombs + 2));
}

TEST_F(PaidStory, WhoSharesATabletTakesNothingThatTheOtherHasPaid) {
    for (const char* words : {"Another player is getting it", "[PurchaseHandler] Exception"}) Expect(words);
    const auto signInAtOther = [] {
        Game::Social->Adapter->ChangeAdapter("vk").Then([] { MobileSocialConnector::Connect("vk"); });
    };
    StartAt(14);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    // What the first account owns before the other player pays. It must be the same each time the
    // tablet is looked at.
    const auto first = Owned();
    InstallAnew();
    SwitchTo("tablet");
    StartAt(5);
    signInAtOther();
    HearThatItIsSaved();
    hand.Wait(10);
    const auto [coins, bombs] = Owned();
    const std::string buyer = Game::User->Uid();
    // Enough failures that the pack stays unchecked while the buyer signs out and the first player
    // signs in.
    for (int i = 0; i < 20; ++i) hand.Connection().Once(Mischief::Failing, "check_payment");
    BuyPack();
    hand.Wait(1);
    hand.ReachMenu();

    MobileSocialConnector::Disconnect();
    WaitForReload();
    hand.ReachMenu();
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    HearThatItIsSaved();
    hand.Kill();
    Start(); // the server is well again
    hand.Wait(20);
    EXPECT_EQ(Owned(), first);
    EXPECT_TRUE(IsAnyOpen());

    SwitchTo("new phone");
    StartAt(5);
    signInAtOther();
    hand.WaitFor<ChooseSaveWindow>();
    // The server gets the buyer's game but the new phone never hears so, and therefore can't close
    // the purchase.
    for (int i = 0; i < 10; ++i) hand.Connection().Once(Mischief::LosingAnswer, "profile");
    hand.Tap("LoadButton");
    // The moment in between: the server's profile already notes credited transactions while the
    // store still has the purchase open. The buyer's account must exist, as it is used without a
    // check.
    const auto hasOnlyStoreNotHeard = [&] {
        const StandInAccount& account = *hand.Server().Accounts.Find(buyer);
        return Game::IsLoaded && account.Profile->Settings.Has("credited_transactions") && IsAnyOpen();
    };
    hand.WaitUntil("the goods", hasOnlyStoreNotHeard, 60);
    hand.Kill();
    SwitchTo("tablet");
    Start();
    hand.Wait(20);
    EXPECT_EQ(Owned(), first) << "it was started on this tablet";
    SwitchTo("new phone");
    Start();
    WaitUntilClosed();
    // The goods were in the buyer's game before the kill. Closing the purchase now must not add
    // them again.
    EXPECT_EQ(Owned(), std::pair(coins + 2000, bombs + 2));
}

TEST_F(PaidStory, PickaxesOfAnUnknownPurchaseWaitForTheDig) {
    StartAt(7);
    hand.Wait(10);
    hand.Offer(UserOfferCaribbean::TYPE);
    hand.Connection().Once(Mischief::Silent, "check_payment");
    Game::User->Offers->GetByType<UserOfferCaribbean>()->Buy();
    hand.Wait(1);
    InstallAnew();
    Launch();
    hand.WaitFor<LoadProfileWindow>(60);
    // The new game has no memory of the offer, so what was bought must be told from the purchase
    // alone. The 15 pickaxes are put by in a setting.
    hand.Tap("BtnNo");
    WaitUntilClosed();
    EXPECT_EQ(Game::ServiceProvider->Data()->Setting("spare_picks").Integer(), 15);
}

TEST_F(PaidStory, WhoLosesTheConnectionAfterPayingPlaysOn) {
    StartAt(7);
    const int coins = Saved(Item::MONEY1);
    // The payment takes a second and the connection goes at once, so it is made while the game is
    // offline.
    Simulation::Answer("buy", {.delay = 1});
    BuyCoins();
    hand.SetOnline(false);
    hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); });
    // The usual window would stop the player. Here they are told that the goods are coming and can
    // enter a level.
    EXPECT_FALSE(Game::Windows->GetOpenWindow<NoConnectionWindow>());
    hand.EnterLevel();
    hand.Move();
    hand.SetOnline(true);
    WaitUntilClosed();
    EXPECT_EQ(Saved(Item::MONEY1), coins + 500);
}

TEST_F(PaidStory, AfterAnHourOfflineWhatWasPaidComesWithinSeconds) {
    StartAt(7);
    const int coins = Saved(Item::MONEY1);
    Simulation::Answer("buy", {.delay = 1});
    BuyCoins();
    hand.SetOnline(false);
    hand.Wait(3600); // the server is asked ever less often
    hand.SetOnline(true);
    // Ten seconds at most: the long pauses that have grown during the hour must not be waited out
    // once the connection is back.
    hand.WaitUntil("the goods", [&] { return Saved(Item::MONEY1) == coins + 500; }, 10);
}
