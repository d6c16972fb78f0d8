/*
 * Buys goods in a store, through HuaweiIAP and on a social network's page, disturbs each purchase
 * and then counts what the player got. A Family says what is bought and what should come of it, a
 * Road says how it is paid, and the suites run over pairs of the two. SetUp starts the game,
 * installs the family's offer and notes the balances; a test then scripts the dialog's answer or
 * the server's mishap before it taps. ExpectBought compares with those first balances, so its
 * argument is the total since SetUp, not the gain since the last check.
 */
#include "stories/Instants.h"
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Locker.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "engine/device/Store.h"
#include "engine/device/StoreCustomer.h"
#include "events/passes/GlobalPasses.h"
#include "events/passes/UserPassCafe.h"
#include "foundation/GameTime.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/OfferPayments.h"
#include "offers/store/HuaweiIAP.h"
#include "offers/store/SocialPurchase.h"
#include "platform/PlatformMobile.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "service/AccountDeletion.h"
#include "service/local/ProfileStore.h"
#include "standin/InProcessTransport.h"
#include "standin/StandInServer.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"

// What was paid for is given exactly once: each family of purchases meets each mishap, on each road.

namespace {
using Ending = SimulatedAnswer::Ending;
using Context = Keep<MetaPayment>;
using Items = std::vector<ItemCount>;
// The offers' records below spell the bombs' id out as 11, and the ladder's record has its own
// step numbers, so a change here has to be made in those strings too.
constexpr int OfferId = 6, Bombs = 11, PaidStep = 3;

BaseApiResponse& Profile() {
    return *Game::ServiceProvider->Data();
}
// These are the records in the remote profile. Game::User->Offers is updated separately, which is
// why SetUp and EndOffer touch both.
OrderedMap<int, Json>& Offers() {
    return Profile().GetRemote().GetOffers();
}

struct Family {
    // The goods are given per purchase: ExpectBought multiplies the bombs by the number of
    // purchases. An empty offer means that SetUp installs none, and a null isUnlocked or isOnSale
    // means that the family has nothing of the kind to check.
    const char* name;
    Context (*make)(const UserBankItem*);
    int bombs = 0;
    const char* offer = "";         ///< its record
    bool (*isUnlocked)() = nullptr; ///< what it buys beside items
    int position = 1, level = 3;
    bool (*isOnSale)() = nullptr; ///< what is bought once
};
const Family Shop{"Shop", [](auto* at) -> Context { return Make<ShopMetaPayment>(at, true); }};
const Family Pack{"Pack",
                  [](auto* at) -> Context {
                      return Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, at, OfferId,
                                                        Items{{Bombs, 3}});
                  },
                  3, R"({"items":[{"id":11,"cnt":3}],"buy_limit":1})"};
// The order matters: Once takes the last two rows and NoAds the last one, so another family has to
// go before Pass.
const Family Families[] = {
    Shop,
    Pack,
    {"FirstAid",
     [](auto* at) -> Context {
         // The payment holds 2 bombs while the offer's record says 9. The row expects 2, so goods
         // taken from the record instead of the payment would show up as 9.
         return Make<FirstAidMetaPayment>(FirstAidMetaPayment::Small, at, OfferId, Items{{Bombs, 2}}, 5);
     },
     2, R"({"items":[{"id":11,"cnt":9}]})"},
    {"MoneyBox",
     [](auto* at) -> Context { return Make<MoneyBoxMetaPayment>(at, OfferId, Items{{Bombs, 7}}); }, 7,
     R"({"item":11,"cnt":7})"},
    {.name = "Ladder",
     .make = [](auto* at) -> Context { return Make<OfferLadderMetaPayment>(at, OfferId, PaidStep); },
     .offer = R"({"type":"ladder","availible_item_id":2,"th":{"3":{"pos":1},"4":{"drop":3}}})",
     .isUnlocked = [] { return Offers().Get(OfferId)["availible_item_id"].Integer() == PaidStep; }},
    {.name = "Pass",
     .make = [](auto* at) -> Context { return Make<CafePassMetaPayment>("cafe", at, 0); },
     .isUnlocked = [] { return GlobalPasses::CurrentCafe()->IsPremiumActive; },
     .level = 32,
     .isOnSale = [] { return GlobalPasses::CurrentCafe()->LacksPremium(); }},
    {.name = "NoAds",
     .make = [](auto* at) -> Context { return Make<NoAdsMetaPayment>(at); },
     .bombs = 3,
     .offer = R"({"type":"noads","pos":121,"pos2":122})",
     .isUnlocked = [] { return Offers().Get(OfferId)["tm"].Integer() <= GameTime::Now(); },
     .position = 122,
     .isOnSale = [] { return Game::User->Offers->GetByType<UserOfferNoAds>()->IsOnSale(); }},
};

enum class Road { Store, Huawei, Page };
using Case = std::tuple<Road, Family>;

class PurchaseStory : public StoryTest, public testing::WithParamInterface<Case> {
protected:
    void SetUp() override {
        // The level is set before the game starts, because the families need different ones: most
        // are content with 3, while Pass asks for 32.
        hand.SkipTo(family.level);
        Start();
        hand.ReachMenu();
        // There may be no current pass, hence the null check before it is asked whether it is
        // available.
        if (UserPassCafe* pass = GlobalPasses::CurrentCafe(); pass && pass->IsAvailable()) pass->StartEvent();
        if (*family.offer) {
            Json offer = Json::Parse(family.offer);
            // The offer runs for another day. This also makes NoAds begin as not unlocked, since
            // its check is that "tm" is not later than now.
            offer.Set("tm", GameTime::Now() + Hand::Days(1));
            Offers()[OfferId] = offer;
            // Only records with a type go to the user's offers, here Ladder and NoAds. Those of
            // Pack, FirstAid and MoneyBox stay in the remote profile alone.
            if (offer["type"]) Game::User->Offers->Update({{OfferId, offer}});
        }
        hand.ReachMenu();
        // The balances are taken last, so that whatever the start, the pass or the offer brought
        // is not counted as bought.
        _coins = Saved(Item::MONEY1);
        _bombs = Saved(Item::BOMB_TNT);
    }

    void Start(int lostAnswersOfChecks = 0) {
        // The lost answers are set after the launch but before the player has entered, so that
        // they meet the checks made during the start.
        hand.Launch();
        while (lostAnswersOfChecks-- > 0) hand.Connection().Once(Mischief::LosingAnswer, "check_payment");
        if (road == Road::Page) // the same player, in a social network's page
            hand.OpenPage(Preferences::GetText("uid"));
        // Game::Mobile has to exist before its Purchases can be replaced, and the replacement has
        // to be there before the start goes on to the menu.
        hand.WaitUntil("the platform", [] { return Game::Mobile; });
        if (road == Road::Huawei) Game::Mobile->Purchases = Make<HuaweiIAP>();
        hand.WaitUntilEntered();
    }
    void Restart() {
        hand.Kill();
        // The road is chosen anew at each launch, so a restart goes through Start and not through
        // hand.Launch alone.
        Start();
    }

    static Store& TheStore() { return *OutsideServices::All().store; }
    std::string Product() const { return UserBank::Position(family.position)->ProductId(); }
    int CoinsAtPosition() const {
        int coins = 0;
        // A position may sell more than coins; the other entries are skipped here, and
        // ExpectBought checks the bombs by the family's own number.
        for (const ItemCount& entry : UserBank::Position(family.position)->BuyItems)
            if (entry.Item()->IsMoney1()) coins += entry.Count;
        return coins;
    }
    bool IsOpen() const { return AbstractStorePurchases::Current()->IsOpen(Product()); }
    // A store's payment counts only while it is open, but a page keeps its payments in the list
    // after they are credited. On a page this therefore stays true once anything was paid.
    bool IsCharged() const { return IsOpen() || SimulatedHostPage::Payments().Count() > 0; }
    // Any change of the coins since SetUp counts, so this can tell the first purchase from none
    // but not a second from the first.
    bool IsCredited() const { return Saved(Item::MONEY1) != _coins; }

    void Buy() const { Buy(family.position); }
    void Buy(int id) const {
        const UserBankItem* position = UserBank::Position(id);
        // Each tap makes a payment of its own, so two purchases of one position never share a
        // context.
        Game::User->Bank->Buy(position, family.make(position));
    }
    void BuyWhileTheServerIs(Mischief mischief) {
        for (const char* words : {"Query Error", "can't be read", "[PurchaseHandler] Exception"})
            Expect(words);
        // A page asks the server by another request than a store does, so the mishap is set on the
        // one this road uses. It meets one request; later ones are answered as usual.
        hand.Connection().Once(mischief, road == Road::Page ? "info_server" : "check_payment");
        Buy();
        hand.Wait(1);
    }
    /// Of all payments on the page, credited or not.
    static void TellAgain() {
        Game::Mobile->SocialPurchase->OnServerPaymentTransaction(SimulatedHostPage::Payments().Members());
    }
    /// Of payments, until the next start.
    void KeepServerFromReporting() {
        // Silence meets only what the game asks. What the server sends unasked would come past it,
        // so the sockets are broken at each push as well.
        for (int question = 0; question < 9; ++question)
            hand.Connection().Once(Mischief::Silent, road == Road::Page ? "info_server" : "check_payment");
        hand.Server().Pushed.Add(log, [this](const std::string&, const std::string&) {
            hand.Connection().BreakSockets(); // over which it would say so at once
        });
    }
    void EndOffer() {
        // Tests the first character: an empty offer leaves the flag false. For the others the
        // record is removed on the next line, and since Ladder and NoAds read it in isUnlocked,
        // ExpectBought has to skip that check from then on.
        _hasOfferEnded = *family.offer;
        Offers().Remove(OfferId);
        Game::User->Offers->Update({{OfferId, Json::Map{{"tm", 1}}}});
    }

    /// The purchase is over for everybody, and the player has its goods so often.
    void ExpectBought(int times) {
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
        EXPECT_FALSE(Game::Loader->IsShowing());
        // An open payment could still be delivered, so the store has to close it before the sums
        // below can be called final.
        hand.WaitUntil("the store to close it", [&] { return !IsOpen(); });
        // With Pack and two purchases this asks for twice the position's coins, 2 * 3 = 6 more
        // bombs and a PayCount of 2. Too many goods fail it just as too few do.
        EXPECT_EQ(Saved(Item::MONEY1) - _coins, times * CoinsAtPosition());
        EXPECT_EQ(Saved(Item::BOMB_TNT) - _bombs, times * family.bombs);
        EXPECT_EQ(Game::User->Bank->PayCount, times);
        if (family.isUnlocked && !_hasOfferEnded) EXPECT_EQ(family.isUnlocked(), times > 0);
        if (times == 0) EXPECT_FALSE(log->Has("TextRewardWindow"));
        EXPECT_FALSE(log->Has("simulated:")) << "a signature is in the log";
    }

    const Road road = std::get<Road>(GetParam());
    const Family family = std::get<Family>(GetParam());

private:
    // The fixture outlives the game it starts, so these balances still hold after Restart.
    int _coins = 0, _bombs = 0;
    bool _hasOfferEnded = false;
};
// The empty classes exist because a suite is instantiated by its fixture: each one gets its own
// roads and families for the tests that make sense there.
class StorePurchaseStory : public PurchaseStory {};
class PagePurchaseStory : public PurchaseStory {};
class OncePurchaseStory : public PurchaseStory {};
class OnceInStoreStory : public PurchaseStory {};
class NoAdsPurchaseStory : public PurchaseStory {};
class NoAdsInStoreStory : public PurchaseStory {};
class RefusedPurchaseStory : public PurchaseStory {
protected:
    /// Though its dialog has said "no".
    void Charge() const {
        // The payment is made past Bank->Buy, so no new context is created. The goods have to come
        // from what an earlier Buy has left behind.
        const UserBankItem& position = *UserBank::Position(family.position);
        if (road == Road::Page)
            OutsideServices::All().page->Call(
                "payment", Json::List{position.Position(), Json(), position.Name(), Json(), Json(), Json()});
        else
            TheStore().Buy(Product());
    }
};

// The road isn't part of the name, as the prefix of the instantiation tells it. Within one
// instantiation the names have to differ, so two families can't share one.
std::string NameOf(const testing::TestParamInfo<Case>& info) {
    return std::get<Family>(info.param).name;
}
auto All(Road road) {
    return testing::Combine(testing::Values(road), testing::ValuesIn(Families));
}
/// The pass, and a game without adverts.
auto Once(Road road) {
    return testing::Combine(testing::Values(road),
                            testing::ValuesIn(std::end(Families) - 2, std::end(Families)));
}
// Relies on NoAds being the last row of the table.
auto NoAds(Road road) {
    return testing::Combine(testing::Values(road), testing::Values(*std::rbegin(Families)));
}
/// What is different between the families is the same on every road.
auto Some(Road road) {
    return testing::Combine(testing::Values(road), testing::Values(Shop, Pack));
}
// All seven families run in the store, and Huawei and the page take two for the general suites.
// The refusals run with all seven on the page too, and the suites for what is bought once take
// only the families that have isOnSale.
INSTANTIATE_TEST_SUITE_P(Store, PurchaseStory, All(Road::Store), NameOf);
INSTANTIATE_TEST_SUITE_P(Store, StorePurchaseStory, All(Road::Store), NameOf);
INSTANTIATE_TEST_SUITE_P(Huawei, PurchaseStory, Some(Road::Huawei), NameOf);
INSTANTIATE_TEST_SUITE_P(Huawei, StorePurchaseStory, Some(Road::Huawei), NameOf);
INSTANTIATE_TEST_SUITE_P(Page, PurchaseStory, Some(Road::Page), NameOf);
INSTANTIATE_TEST_SUITE_P(Page, PagePurchaseStory, Some(Road::Page), NameOf);
INSTANTIATE_TEST_SUITE_P(Page, OncePurchaseStory, Once(Road::Page), NameOf);
INSTANTIATE_TEST_SUITE_P(Store, OncePurchaseStory, Once(Road::Store), NameOf);
INSTANTIATE_TEST_SUITE_P(Store, OnceInStoreStory, Once(Road::Store), NameOf);
INSTANTIATE_TEST_SUITE_P(Store, NoAdsPurchaseStory, NoAds(Road::Store), NameOf);
INSTANTIATE_TEST_SUITE_P(Page, NoAdsPurchaseStory, NoAds(Road::Page), NameOf);
INSTANTIATE_TEST_SUITE_P(Store, NoAdsInStoreStory, NoAds(Road::Store), NameOf);
INSTANTIATE_TEST_SUITE_P(Store, RefusedPurchaseStory, All(Road::Store), NameOf);
INSTANTIATE_TEST_SUITE_P(Page, RefusedPurchaseStory, All(Road::Page), NameOf);
} // namespace

// --- On every road ---

TEST_P(PurchaseStory, NothingIsGivenUntilTheStoreHasCharged) {
    // Never comes last, because its payment stays noted, and the restart after the loop is to find
    // that note.
    for (const Ending ending : {Ending::Cancel, Ending::Failure, Ending::Never}) {
        Simulation::Answer("buy", {ending});
        Buy();
        EXPECT_TRUE(Game::Locker->IsLocked);
        if (ending == Ending::Never) hand.Wait(UserBank::LongestWait + 0.5);
        EXPECT_EQ(hand.SeesText("No answer yet"), ending == Ending::Never);
        ExpectBought(0);
        // A dialog that was cancelled or has failed leaves no note. One without an answer keeps
        // it, since it may still be charged and the goods must then be known.
        EXPECT_EQ(Profile().MetaPayments.Has(Product()), ending == Ending::Never);
    }
    Restart();
    ExpectBought(0);
    Buy();
    ExpectBought(1);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
    EXPECT_EQ(Profile().MetaPayments.Empty(), road != Road::Page) << "a page may yet report the silent one";
}

TEST_P(PurchaseStory, AStoreThatAnswersLateAndTwiceAfterTheOffersEnd) {
    // The charge comes 10 seconds after the game has stopped waiting, so the first check finds
    // nothing bought and the offer is gone before the money is taken.
    Simulation::Answer("buy", {.delay = UserBank::LongestWait + 10});
    const auto report = std::make_shared<StoreProduct>();
    TheStore().Purchased.Add(log, [report](const StoreProduct& product) { *report = product; });
    Buy();
    ExpectBought(0);
    EndOffer();
    hand.WaitUntil("the store", [&] { return IsCharged(); });
    for (int time = 0; time < 2; ++time) {
        // The store's report is raised as a copy, because the handler above writes to *report
        // while it reads its argument. Both rounds expect the same total of 1: the second telling
        // must add nothing.
        road == Road::Page ? TellAgain() : TheStore().Purchased.Raise(StoreProduct(*report));
        ExpectBought(1);
    }
}

TEST_P(PurchaseStory, TheGameEndsWhileTheServerIsAsked) {
    int times = 0;
    for (const Mischief mischief : {Mischief::Silent, Mischief::LosingAnswer, Mischief::Refusing}) {
        // From the second round on the offer is gone before the tap, so the goods can't be looked
        // up in its record. The totals go 1, 2, 3.
        if (times > 0) EndOffer(); // it is sold out
        BuyWhileTheServerIs(mischief);
        Restart();
        ExpectBought(++times);
    }
}

TEST_P(PurchaseStory, TheGameReloadsWhileTheServerIsAsked) {
    BuyWhileTheServerIs(Mischief::Late);
    Game::Reload(false, true);
    // Waits until the late answer has had time to arrive, by then in a game that has reloaded
    // since it asked.
    hand.Wait(InProcessTransport::LateSeconds);
    ExpectBought(1);
}

TEST_P(PurchaseStory, TheGameEndsBetweenAnyTwoWrites) {
    const std::string product = Product();
    // One purchase is played through while the state is copied at each step; afterwards the game
    // is started from each copy in turn, as if it had ended right there.
    Instants instants(hand);
    std::vector<bool> wasCredited;
    Subscription copying = LogLines().Add(log, [&](const LogLine& line) {
        const auto has = [&](const char* words) { return line.text.find(words) != std::string::npos; };
        const bool isStep = has("Request local") && !has("fllogs") && !has("get_pp");
        // Steps before the charge are skipped, because a game that ended there would owe nothing
        // and ExpectBought(1) below would be wrong for it.
        if (!IsCharged() || !(isStep || has("Server purchase success"))) return;
        instants.Keep();
        // Kept in step with the copies: entry n tells whether copy n already had the coins, so the
        // two must be appended together.
        wasCredited.push_back(IsCredited());
    });
    Buy();
    hand.WaitUntil("the purchase", [] { return Game::User->Bank->PayCount > 0; });
    // Ends the copying before the replays, whose own log lines would otherwise add copies and
    // lengthen the loop below.
    copying.End();
    ASSERT_GE(instants.Count(), 3u);

    for (std::size_t instant = 0; instant < instants.Count(); ++instant) {
        SCOPED_TRACE(instant);
        instants.ReturnTo(instant);
        // The worst case for each: the note of the started purchase was not struck out either, and the server
        // says no more of a page's transaction once it was credited.
        if (PurchaseHandler::Load().empty()) PurchaseHandler::SaveOriginalBankId(product, family.position);
        if (wasCredited[instant])
            std::filesystem::remove(StandInServer::UsualFolder() + "/simulated_page_payments.json");
        Start();
        ExpectBought(1);
    }
}

TEST_P(PurchaseStory, ADeadLineHoldsNobodyForLongNorLeavesThemWithoutAWord) {
    Buy();
    ExpectBought(1);
    hand.Connection().FromNowOn(Mischief::Silent);
    for (int time = 0; time < 2; ++time) {
        Buy();
        hand.Wait(0.3);
        EXPECT_TRUE(Game::Loader->IsShowing());
        hand.WaitUntil("the input", [] { return !Game::Locker->IsLocked; }, UserBank::LongestWait);
        hand.Wait(0.5);
        // Exactly one of the two must be seen: a player who has paid reads that it is on its way,
        // and one who has not is told of the missing connection.
        EXPECT_NE(hand.SeesText("on its way"), hand.Sees("NoConnectionWindow"));
        EXPECT_EQ(hand.SeesText("on its way"), IsOpen());
        hand.ReachMenu();
    }
    // If the store has charged, the dead line hides one more purchase, which makes 2. If nothing
    // was charged, the total stays at the 1 from before. Two taps on a dead line must not give 3.
    const int times = IsOpen() ? 2 : 1;
    hand.Connection().FromNowOn(Mischief::None);
    hand.WaitUntil("the purchase", [&] { return Game::User->Bank->PayCount == times; }, 60);
    ExpectBought(times);
}

TEST_P(PurchaseStory, ASecondTryDoesNotSpoilAFirstThatIsChargedLate) {
    Simulation::Answer("buy", {.delay = UserBank::LongestWait + 15});
    Buy();
    ExpectBought(0);
    // The second dialog is cancelled while the first is still undecided. That must not take away
    // what the first needs, since its charge comes only during the wait below.
    Simulation::Answer("buy", {Ending::Cancel});
    Buy();
    hand.Wait(15);
    ExpectBought(1);
}

TEST_P(PurchaseStory, AnOldPaymentThatIsToldAgainBuysNothing) {
    const auto open = std::make_shared<Json>();
    // Copies the store's list of open payments at the moment of the charge, before the game has
    // finished the payment; it is put back further down.
    TheStore().Purchased.Add(
        log, [open](const StoreProduct&) { *open = StoreCustomer::Recall("simulated_store_open"); });
    Buy();
    ExpectBought(1);
    EndOffer();
    // Leaves a second purchase of the same product waiting, which the old payment could be
    // mistaken for when it is told again.
    Simulation::Answer("buy", {Ending::Never});
    Buy();
    hand.Kill();
    StoreCustomer::RememberIn(StandInServer::UsualFolder());
    StoreCustomer::Remember("simulated_store_open", *open); // it has not heard that the first is finished
    Start();
    ExpectBought(1);
}

TEST_P(PurchaseStory, NobodyPaysForAnAccountThatIsRefusedOrMayBeDeleted) {
    AccountDeletion::NoteAsked(); // and no answer came
    hand.SetOnline(false);
    Buy();
    hand.Wait(2);
    EXPECT_FALSE(IsCharged());
    EXPECT_TRUE(Hand::ReadyWindow()) << "the player is told";
    hand.ReachMenu();
    hand.SetOnline(true);
    Buy();
    ExpectBought(1); // the server has the account still
    Game::OnBadUid();
    Buy();
    hand.Wait(2);
    // The count is still that of the purchase before OnBadUid, so the last tap has brought
    // nothing.
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
    EXPECT_TRUE(Hand::ReadyWindow());
}

TEST_P(PurchaseStory, EndlessLivesLastTheirHourThoughTheDevicesClockWasSetBack) {
    constexpr int packWithAnHour = 9;
    hand.SetClockAhead(-Hand::Days(1));
    Buy(packWithAnHour);
    hand.WaitUntil("the purchase", [&] { return IsCredited(); });
    hand.Wait(2); // the game's clock is right again
    // The end of the hour is measured by the game's time. Had it been reckoned from the device's
    // clock, it would be about a day off, far outside the 5 seconds allowed.
    EXPECT_NEAR(Saved(Item::ETERNAL_LIVES), GameTime::Now() + 3600, 5);
}

TEST_P(PurchaseStory, ADiskThatIsFullLosesNothingThatWasPaid) {
    Simulation::Answer("buy", {.delay = 1});
    Buy();
    // The disk fills after the tap but before the charge, which comes a second later. The purchase
    // could be noted, but its goods can't be saved until there is space again.
    Files::PretendFreeSpace(0);
    hand.Wait(2);
    hand.Kill();
    Files::PretendFreeSpace({});
    Start();
    ExpectBought(1);

    Files::PretendFreeSpace(0);
    EndOffer();
    Buy();
    hand.Wait(2);
    hand.Kill();
    Files::PretendFreeSpace({});
    Start();
    ExpectBought(1); // what can't be written down isn't sold
}

TEST_P(RefusedPurchaseStory, WhatIsChargedThoughItWasReportedAsLeftOrFailedComesAfterTheOffersEnd) {
    for (const Ending ending : {Ending::Cancel, Ending::Failure}) {
        Simulation::Answer("buy", {ending});
        Buy();
        ExpectBought(0);
    }
    EndOffer();
    // The charge comes in a new run of the game, so nothing held in memory since the refused
    // dialogs can help to credit it.
    Restart();
    Charge();
    hand.WaitUntil("the purchase", [] { return Game::User->Bank->PayCount > 0; }, 20);
    ExpectBought(1);
}

TEST_P(RefusedPurchaseStory, WhoHasBoughtItAgainBeforeTheFirstIsChargedGetsBoth) {
    Simulation::Answer("buy", {Ending::Never});
    Buy();
    hand.Wait(1);
    Restart(); // the player has closed the game with the dialog open
    Simulation::Answer("buy", {Ending::Cancel});
    Buy();
    ExpectBought(0);
    // The third tap is paid at once, while the first dialog is still undecided. Charge then
    // settles that one, so with Pack the player ends with 3 + 3 = 6 bombs.
    Buy();
    ExpectBought(1);
    EndOffer();
    Charge();
    hand.WaitUntil("the first", [] { return Game::User->Bank->PayCount > 1; }, 20);
    ExpectBought(2);
}

// --- In a store ---

TEST_P(StorePurchaseStory, WhoHasPaidHearsAtOnceThatItIsOnItsWayAndNothingOfTryingAgain) {
    int times = 0;
    for (const Mischief mischief : {Mischief::LosingAnswer, Mischief::Silent}) {
        // The second dialog takes longer than the game waits.
        Simulation::Answer("buy", {.delay = static_cast<float>(times) * (UserBank::LongestWait + 5)});
        BuyWhileTheServerIs(mischief);
        hand.WaitUntil("the payment", [&] { return IsOpen(); }, UserBank::LongestWait + 5);
        hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); }, UserBank::LongestCheck);
        ++times;
        const auto isOver = [&] {
            // Checked at each poll, so a window that opens and closes in between is caught too. A
            // failure also ends the wait, which would otherwise go on to its limit.
            EXPECT_FALSE(Game::Windows->GetOpenWindow<NoConnectionWindow>());
            return Game::User->Bank->PayCount == times || testing::Test::HasFailure();
        };
        hand.WaitUntil("the purchase", isOver, 60);
        ExpectBought(times);
    }
}

TEST_P(StorePurchaseStory, WhatTheServerCouldNotAnswerComesByItself) {
    // Two checks are spoiled, one by an empty answer and one by a failing one, and nobody taps
    // again: the game has to ask anew of itself.
    hand.Connection().AnswerOnce("", "check_payment");
    BuyWhileTheServerIs(Mischief::Failing);
    EXPECT_TRUE(hand.SeesText("on its way"));
    EXPECT_TRUE(IsOpen());
    hand.WaitUntil("the purchase", [] { return Game::User->Bank->PayCount > 0; }, 20);
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, WhatIsChargedAfterItHasFailedComesByItselfAndOnceWhateverTheNextTapBrings) {
    // The next tap is in turn missing, cancelled after 5 seconds, paid after 5 and paid after 40.
    // In each case the total may grow by one only, although the first payment was charged while it
    // was reported as failed.
    const std::optional<SimulatedAnswer> nextTaps[] = {{},
                                                       SimulatedAnswer{Ending::Cancel, "", 5},
                                                       SimulatedAnswer{.delay = 5},
                                                       SimulatedAnswer{.delay = 40}};
    int times = 0;
    for (const std::optional<SimulatedAnswer>& toNextTap : nextTaps) {
        SCOPED_TRACE(times);
        if (times > 0) EndOffer(); // it is sold out
        Simulation::Answer("buy", {Ending::Mistaken});
        Buy();
        hand.Wait(1);
        if (toNextTap) {
            Simulation::Answer("buy", *toNextTap);
            Buy();
        }
        ++times;
        // As long as the longest delay above, so that a second charge would have come by the time
        // of the count.
        hand.Wait(40);
        ExpectBought(times);
    }
}

TEST_P(StorePurchaseStory, OfTwoProductsThatWaitForAParentBothAreSoldUnlessOneIsEnough) {
    constexpr float UntilAllowed = 90;
    Simulation::AlwaysAnswer("buy", {.delay = UntilAllowed});
    constexpr int otherProduct = 2;
    for (const int position : {family.position, family.position, otherProduct}) {
        Buy(position);
        hand.WaitUntil("the input", [] { return !Game::Locker->IsLocked; }, UserBank::LongestWait + 1);
        hand.ReachMenu();
    }
    hand.Wait(UntilAllowed + 5);
    hand.ReachMenu();
    // Asks whether the family has such a check at all, not what it says: the pointer itself is
    // converted. A family without one may sell both products, so 2 are expected, while the
    // repeated tap on the first still adds none.
    const bool isOneEnough = family.isOnSale;
    EXPECT_EQ(Game::User->Bank->PayCount, isOneEnough ? 1 : 2);
}

TEST_P(StorePurchaseStory, WhoTapsAgainWhileTheStoreWaitsForAParentHearsThatThereIsNoAnswerYet) {
    constexpr float UntilAllowed = 60;
    const auto hears = [] { return Hand::SeesText("No answer yet"); };
    Simulation::Answer("buy", {.delay = UntilAllowed});
    Buy();
    hand.WaitUntil("the first word", hears);
    hand.WaitUntil("its end", [&] { return !hears(); });
    Buy();
    // The limit of 3 shows that the second tap is answered at once and doesn't wait as long as the
    // first.
    hand.WaitUntil("the second word", hears, 3);
    hand.WaitUntil("its end", [&] { return !hears(); });

    // The store answers a third tap just after it has charged.
    TheStore().Purchased.Add(
        log, [](const StoreProduct& product) { TheStore().Failed.Raise(product, Store::ExistingPurchase); });
    hand.WaitUntil("the payment", [&] { return IsOpen(); }, UntilAllowed);
    hand.Wait(0.5);
    // The handler above raises a failure for an existing purchase right after the charge. It must
    // not bring the old message back to a player who has paid.
    EXPECT_FALSE(hears());
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, AStartWithoutAConnectionLeavesWhatWasPaidForLater) {
    BuyWhileTheServerIs(Mischief::Failing);
    hand.Kill();
    hand.SetOnline(false);
    // The payment is open but the server can't be asked, so the start has to lead to the menu
    // without the goods; they come once the line is back.
    Start();
    hand.ReachMenu();
    EXPECT_FALSE(IsCredited());
    hand.SetOnline(true);
    hand.WaitUntil("the purchase", [] { return Game::User->Bank->PayCount > 0; }, 60);
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, AnOpenPurchaseHoldsNobodyUpAtTheStart) {
    BuyWhileTheServerIs(Mischief::Failing);
    hand.Kill();
    // Three checks during the start lose their answers. The player must get in nevertheless and
    // never meet the window about the connection.
    Start(3);
    const auto isOver = [] {
        EXPECT_FALSE(Game::Windows->GetOpenWindow<NoConnectionWindow>());
        return Game::User->Bank->PayCount > 0 || testing::Test::HasFailure();
    };
    hand.WaitUntil("the purchase", isOver, 90);
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, NoLevelIsStoppedForAPurchaseThatComesByItself) {
    // With the one in the next line four checks fail, which leaves time to enter a level before
    // the goods arrive.
    for (int question = 0; question < 3; ++question)
        hand.Connection().Once(Mischief::Failing, "check_payment");
    BuyWhileTheServerIs(Mischief::Failing);
    hand.ReachMenu();
    hand.EnterLevel();
    EXPECT_FALSE(IsCredited());
    const auto isOver = [] {
        EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
        EXPECT_FALSE(Game::Locker->IsLocked);
        return Game::User->Bank->PayCount > 0 || testing::Test::HasFailure();
    };
    hand.WaitUntil("the purchase", isOver, 90);
    hand.Wait(1);
    EXPECT_TRUE(hand.SeesText("is here"));
    // Called once more for its expectations alone: no window and no lock may follow the goods
    // either. The move after it shows that the level goes on.
    isOver();
    hand.Move();
    Restart();
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, ARefusalIsCalledSo) {
    BuyWhileTheServerIs(Mischief::Refusing);
    EXPECT_TRUE(hand.SeesText("Not confirmed") && !hand.SeesText("on its way"));
    // A refused payment is not credited by asking again, however long the player waits; only the
    // next tap brings the goods, and once.
    hand.Wait(60);
    EXPECT_FALSE(IsCredited());
    Buy();
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, BuyingAgainAfterAFailureTakesUpWhatWasPaid) {
    BuyWhileTheServerIs(Mischief::Garbling);
    hand.ReachMenu();
    // No new dialog is ever answered from here on, so the goods can only come from the payment
    // that was made before.
    Simulation::AlwaysAnswer("buy", {Ending::Never});
    Buy();
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, BuyingAgainBeforeTheStoreIsReadySpoilsNothingThatWasPaid) {
    BuyWhileTheServerIs(Mischief::Silent);
    hand.Kill();
    // The store takes 40 seconds to get ready, so the tap after the start comes before it can tell
    // of the open payment.
    Simulation::Answer("store start", {.delay = 40});
    Start();
    Buy();
    hand.Tap("NoConnectionWindow/Btn");
    hand.Wait(40);
    ExpectBought(1);
}

TEST_P(StorePurchaseStory, WhatTheSavedGameThatGoesOnLacksIsGivenThereWithAllItBrings) {
    Expect("Read-only file system");
    // A copy and not a reference: it has to keep the saved game as it was before the purchase.
    const BaseApiResponse former = Profile();
    Simulation::Answer("buy", {.delay = 1});
    Buy();
    // Writes to the user's data fail, and all other files work as usual. The answer is a second
    // late, so the refusal is in place before the charge.
    Files::PretendRefusal([](const std::string& path, bool isToBeWritten) {
        return isToBeWritten && path.find("user_data") != path.npos ? EROFS : 0;
    });
    hand.Wait(3);
    EXPECT_TRUE(IsCredited());
    EXPECT_TRUE(IsOpen()) << "nobody has saved it";
    // Puts the game from before the purchase in place of the one that was credited. As the payment
    // is still open, its goods have to be given again, to this one.
    SendAndApply(LocalSaveServerProfileOperation(former.User, former.Global, false));
    Files::PretendRefusal({});
    hand.Wait(6); // until it is saved
    Restart();
    ExpectBought(1);
    EXPECT_TRUE(Profile().MetaPayments.Empty());
}

TEST_F(StoryTest, ACheapReceiptBuysNoDearPosition) {
    Expect("another product");
    hand.StartAt(3);
    hand.ReachMenu();
    const int coins = Saved(Item::MONEY1);
    // The note claims position 2 for a product that belongs to position 1, and the store then
    // charges the cheaper one. The receipt has to be believed over the note.
    PurchaseHandler::SaveOriginalBankId("kx_1", 2);
    OutsideServices::All().store->Buy("kx_1");
    hand.Wait(2);
    EXPECT_TRUE(log->Has("The receipt is for another product"));
    EXPECT_EQ(Saved(Item::MONEY1), coins);
}

TEST_F(StoryTest, WhoHasNoAccountYetIsSoldNothingThatAnotherPlayerWouldGet) {
    hand.SetOnline(false);
    hand.StartAt(3);
    hand.ReachMenu();
    const int coins = Saved(Item::MONEY1);
    const auto buy = [] {
        const UserBankItem* position = UserBank::Position(1);
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
    };
    buy();
    hand.WaitFor<NoConnectionWindow>();
    EXPECT_FALSE(AbstractStorePurchases::Current()->IsOpen("kx_1"));
    hand.ReachMenu();
    hand.SetOnline(true);
    // A payment is bound to an account, so the same tap sells something only after the default uid
    // has been replaced.
    hand.WaitUntil("an account", [] { return !Game::User->IsDefaultUid(); }, 60);
    buy();
    hand.WaitUntil("the purchase", [&] { return Saved(Item::MONEY1) == coins + 500; });
}

TEST_F(StoryTest, TheChoiceOfSavesThatComesInTheMiddleOfAPurchaseCanBeMade) {
    hand.StartAt(3);
    hand.ReachMenu();
    for (const char* button : {"CancelButton", "LoadButton"}) {
        SCOPED_TRACE(button);
        hand.Wait(5);
        const int coins = Saved(Item::MONEY1), payments = Game::User->Bank->PayCount;
        hand.Give(Item::TOKEN, 1); // that the other one lacks
        // The failing uploads keep the extra token from the server, so the two saved games differ
        // when the choice is offered.
        for (int upload = 0; upload < 3; ++upload) hand.Connection().Once(Mischief::Failing, "profile");
        hand.Connection().AddOnce(R"({"profile_changed":true,"remote_profile":{"level":9,"money":50}})",
                                  "check_payment");
        const UserBankItem* position = UserBank::Position(1);
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
        hand.WaitFor<ChooseSaveWindow>();
        hand.Tap(std::string("ChooseSaveWindow/") + button);
        // Waits for the reload to begin first. Otherwise WaitUntilEntered could be content with
        // the game that is about to go.
        hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
        hand.WaitUntilEntered();
        hand.WaitUntil("the purchase", [&] { return Game::User->Bank->PayCount > payments; });
        hand.ReachMenu();
        // The 500 coins are owed whichever saved game is chosen, so both buttons lead to the same
        // sum.
        EXPECT_EQ(Saved(Item::MONEY1), coins + 500);
        EXPECT_TRUE(IsAtRest());
    }
}

// --- On a hosting page ---

TEST_P(PagePurchaseStory, WhoPaysAgainBeforeTheServerHasReportedGetsBoth) {
    EndOffer();
    KeepServerFromReporting();
    for (int time = 0; time < 2; ++time) {
        Buy();
        // Both payments are made, but no word of them has reached the game. The restart ends the
        // silence, and the two must then be counted separately although they are for the same
        // product.
        ExpectBought(0);
    }
    Restart();
    ExpectBought(2);
}

TEST_P(OncePurchaseStory, NobodyPaysAgainForWhatIsOnItsWay) {
    KeepServerFromReporting();
    EXPECT_TRUE(family.isOnSale());
    constexpr int otherProduct = 2; // that sells the same
    for (const int position : {family.position, family.position, otherProduct}) {
        Buy(position);
        hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); });
        hand.ReachMenu();
        // The goods have not come, yet they are off sale already: that is what keeps the second
        // tap and the other product from being charged.
        EXPECT_FALSE(IsCredited() || family.isOnSale());
    }
    Restart();
    ExpectBought(1);
}

TEST_P(NoAdsPurchaseStory, NobodyPaysToEndAdvertsWhileAPackThatEndsThemIsOnItsWay) {
    KeepServerFromReporting();
    const UserBankItem* pack = UserBank::Position(10);
    Game::User->Bank->Buy(pack, Make<ShopMetaPayment>(pack));
    hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); });
    hand.ReachMenu();
    // Goes through the offer's own way of buying and not through Buy, as it is the offer that has
    // to notice the pack on its way.
    Game::User->Offers->GetByType<UserOfferNoAds>()->BuyBankItemWithReward();
    hand.Wait(5);
    Restart();
    hand.WaitUntil("the pack", [] { return Game::User->Bank->PayCount > 0; }, 60);
    // A second payment would arrive later than the first, so the count is taken only after some
    // more time.
    hand.Wait(10);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
    EXPECT_TRUE(family.isUnlocked());
}

TEST_P(NoAdsInStoreStory, NobodyPaysToEndAdvertsWhileAPackThatEndsThemWaitsForAParent) {
    constexpr float UntilAllowed = 60;
    // Each dialog would be allowed after the same delay, so if the tap on the offer opened one,
    // its charge would come as well. The last wait below is long enough for it.
    Simulation::AlwaysAnswer("buy", {.delay = UntilAllowed});
    const UserBankItem* pack = UserBank::Position(10);
    Game::User->Bank->Buy(pack, Make<ShopMetaPayment>(pack));
    hand.Wait(UserBank::LongestWait + 1);
    hand.ReachMenu();
    Game::User->Offers->GetByType<UserOfferNoAds>()->BuyBankItem();
    hand.WaitUntil("the answer", [] { return Hand::SeesText("No answer yet"); });
    hand.Wait(UntilAllowed + 5);
    hand.ReachMenu();
    hand.Wait(UntilAllowed);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
}

TEST_P(OnceInStoreStory, WhoWasChargedThoughItHasFailedPaysForNoOtherProductThatSellsTheSame) {
    Simulation::Answer("buy", {Ending::Mistaken});
    Buy();
    hand.WaitUntil("the payment", [&] { return IsOpen(); });
    EXPECT_TRUE(family.isOnSale()) << "a tap brings it sooner";
    Buy(2);
    // Counts the coins of the family's own position, so it also shows that it was the first
    // product that arrived and not the second.
    ExpectBought(1);
}

TEST_P(OnceInStoreStory, WhoWasChargedThoughItHasFailedPaysForNothingElseAfterARestartWithoutALineEither) {
    Simulation::Answer("buy", {Ending::Mistaken});
    Buy();
    hand.WaitUntil("the payment", [&] { return IsOpen(); });
    hand.SetOnline(false);
    Restart();
    hand.ReachMenu();
    Buy(2);
    hand.Wait(3);
    // Without a line the server can't confirm the first payment, so the game has to refuse the
    // second product by what it knows itself after the restart.
    EXPECT_FALSE(AbstractStorePurchases::Current()->IsOpen(UserBank::Position(2)->ProductId()));
    hand.SetOnline(true);
    ExpectBought(1);
}

TEST_P(OnceInStoreStory, ADialogThatIsNeverAnsweredKeepsNoOtherProductAwayAfterARestart) {
    Simulation::Answer("buy", {Ending::Never});
    Buy();
    ExpectBought(0);
    Restart();
    Buy(2);
    // Only the count is checked, because ExpectBought reckons with the coins of the family's own
    // position and it was position 2 that was bought.
    hand.WaitUntil("the purchase", [] { return Game::User->Bank->PayCount == 1; });
}

TEST_P(OnceInStoreStory, WhatWasPaidForOnAnotherDeviceIsNotChargedHereBeforeTheServerTellsOfIt) {
    // Of the two families here only Pass has position 1, so it gets 4 and 40, and NoAds gets 121
    // and 122. Both numbers of a pair stand for products that sell the same.
    const auto [there, here] = family.position == 1 ? std::pair(4, 40) : std::pair(121, 122);
    hand.SetOnline(false);
    // The payment carries this player's uid but is made past Bank->Buy, so it is theirs although
    // this device has no note of it.
    TheStore().developerPayload = Json(Json::Map{{"uid", Game::User->Uid()}}).Print();
    TheStore().Buy(UserBank::Position(there)->ProductId());
    hand.Wait(3);
    Buy(here);
    hand.Wait(3);
    EXPECT_TRUE(AbstractStorePurchases::Current()->IsOpen(UserBank::Position(there)->ProductId()));
    EXPECT_FALSE(AbstractStorePurchases::Current()->IsOpen(UserBank::Position(here)->ProductId()));
}

TEST_P(OnceInStoreStory, WhatAnotherPlayerIsGettingKeepsNoOtherProductAway) {
    Expect("Another player is getting it");
    Simulation::Answer("buy", {Ending::Cancel});
    Buy();
    ExpectBought(0);
    StandInAccount& other = hand.Server().Accounts.Create();
    other.HasSignIn = true;
    TheStore().developerPayload = Json(Json::Map{{"uid", other.Uid}}).Print();
    TheStore().Buy(Product());
    hand.Wait(3);
    // The payment stays open, as it carries the other account's uid. It must neither be credited
    // here nor stop this player from buying position 2.
    EXPECT_TRUE(IsOpen());
    Buy(2);
    hand.ReachMenu();
    EXPECT_TRUE(IsCredited());
}

TEST_P(PagePurchaseStory, WhatTheServersSavedGameLacksIsCreditedAnew) {
    EndOffer();
    Buy();
    hand.Wait(0.2);
    // The goods are credited in this game, but the uploads that would tell the server of them
    // fail. Once the local profile is deleted, the server's older one goes on without them.
    for (int upload = 0; upload < 5; ++upload) hand.Connection().Once(Mischief::Failing, "profile");
    hand.Wait(5);
    ExpectBought(1);
    ProfileStore::Delete(); // as on another computer, which doesn't know of any offer either
    Preferences::Flush();
    Restart();
    ExpectBought(1);
}

TEST_P(PagePurchaseStory, NothingIsSoldBeforeTheServerKnowsWhatItIsFor) {
    Expect("Query Error");
    for (int upload = 0; upload < 9; ++upload) hand.Connection().Once(Mischief::Failing, "profile");
    Buy();
    hand.Wait(3);
    // Gives 0 or 1, and both are right: the game may refuse to sell while uploads fail. But if
    // money was taken, the goods must come without the local profile too.
    const int times = IsCharged();
    ProfileStore::Delete(); // the player goes on at another computer
    Preferences::Flush();
    Restart();
    ExpectBought(times);
    Buy();
    ExpectBought(times + 1);
}

TEST_P(PagePurchaseStory, OnASlowLineASecondTapFindsTheDialogReady) {
    hand.Connection().FromNowOn(Mischief::Late);
    for (std::size_t times = 0; times < 4; ++times) {
        // Taps until one more payment is on the page. The limit inside allows two taps for each:
        // the first may lose its time to the slow line, the second must find the dialog.
        for (int tap = 0; SimulatedHostPage::Payments().Count() == times; ++tap) {
            ASSERT_LT(tap, 2);
            Buy();
            hand.WaitUntil("the input", [] { return !Game::Locker->IsLocked; });
            hand.Wait(2);
            hand.ReachMenu();
        }
    }
    hand.Connection().FromNowOn(Mischief::None);
    hand.WaitUntil("the goods", [] { return Game::User->Bank->PayCount == 4; });
    ExpectBought(4);
}

TEST_P(PagePurchaseStory, WhoHasGivenUpWaitingIsAskedForNothing) {
    for (int question = 0; question < 5; ++question) {
        hand.Connection().Once(Mischief::Silent, "server");
        // The failure of each request is caught and dropped, as they are there only to go
        // unanswered before the tap.
        Game::ServiceProvider->RequestPromise(GetServerOperation(false), false).Catch([](const Failure&) {});
    }
    Buy();
    hand.Wait(80); // until all have failed
    // The tap was given up long ago, so no dialog may open for it when the line is free again. The
    // next tap has to work as usual.
    ExpectBought(0);
    Buy();
    ExpectBought(1);
}

TEST_P(PagePurchaseStory, WhatAnotherComputerHasGoneOnWithIsNotGivenHereToo) {
    Buy();
    ExpectBought(1);
    Json& context = Profile().MetaPayments[Product()].MetaPayment; // as if the game had ended here before
    context = family.make(UserBank::Position(family.position))->ToJson();
    // Makes a note that says its payment was made, beside a saved game that has the goods already.
    // After the restart the note alone must not bring them a second time.
    context.Set("paid", true);
    SendAndApply(LocalSaveServerProfileOperation(Profile().User, Profile().Global, false));
    Restart();
    ExpectBought(1);
}

TEST_P(PagePurchaseStory, LeavingADialogThatWasLeftOpenDoesNotSpoilTheNextPurchase) {
    // The cancel comes 10 seconds after the game has stopped waiting, when the dialog of the
    // second product is open for its 20. It must be taken for the first product and leave the
    // second alone.
    Simulation::Answer("buy", {Ending::Cancel, "", UserBank::LongestWait + 10});
    const UserBankItem* other = UserBank::Position(2);
    Game::User->Bank->Buy(other, Make<ShopMetaPayment>(other, true));
    ExpectBought(0);
    Simulation::Answer("buy", {.delay = 20});
    Buy();
    hand.Wait(20);
    ExpectBought(1);
}

TEST_P(PagePurchaseStory, ALongHistoryThatIsToldAgainIsNotCreditedAgain) {
    constexpr int Purchases = 25;
    EndOffer();
    for (int time = 0; time < Purchases; ++time) {
        Buy();
        // Each payment has to be credited before the next tap, so that there are 25 separate ones
        // in the page's list.
        hand.WaitUntil("the payment", [&] { return Game::User->Bank->PayCount > time; });
    }
    Restart();
    TellAgain();
    // All 25 are told again after a restart, so none may be forgotten as already credited, not
    // even the oldest. With Pack the sum has to stay at 25 * 3 = 75 bombs.
    ExpectBought(Purchases);
}
