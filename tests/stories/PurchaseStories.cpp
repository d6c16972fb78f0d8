#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "engine/data/Preferences.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "engine/device/Store.h"
#include "foundation/GameTime.h"
#include "net/records/BaseApiResponse.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/OfferPayments.h"
#include "offers/store/AbstractStorePurchases.h"
#include "service/IServiceProvider.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/Loader.h"

#include <filesystem>

// What was paid for is given exactly once: each family of purchases meets each mishap on its road.

namespace {
using Ending = SimulatedAnswer::Ending;
constexpr int Position = 1, PositionCoins = 500, OfferId = 900, Bombs = 11;

struct Family {
    const char* name;
    Keep<MetaPayment> (*make)(const UserBankItem*);
    int bombs = 0;          ///< what its follow-up gives
    const char* offer = ""; ///< its stored record
};
const Family Families[] = {
    {"Shop", [](const UserBankItem* at) -> Keep<MetaPayment> { return Make<ShopMetaPayment>(at, true); }},
    {"Pack",
     [](const UserBankItem* at) -> Keep<MetaPayment> {
         return Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, at, OfferId,
                                           std::vector<ItemCount>{{Bombs, 3}});
     },
     3, R"({"items":[{"id":11,"cnt":3}],"buy_limit":1})"},
    {"FirstAid",
     [](const UserBankItem* at) -> Keep<MetaPayment> {
         return Make<FirstAidMetaPayment>(FirstAidMetaPayment::Small, at, OfferId,
                                          std::vector<ItemCount>{{Bombs, 2}}, 5);
     },
     2, R"({"items":[{"id":11,"cnt":9}]})"},
    {"MoneyBox",
     [](const UserBankItem* at) -> Keep<MetaPayment> {
         return Make<MoneyBoxMetaPayment>(at, OfferId, std::vector<ItemCount>{{Bombs, 7}});
     },
     7, R"({"item":11,"cnt":7})"},
    {"Ladder",
     [](const UserBankItem* at) -> Keep<MetaPayment> {
         return Make<OfferLadderMetaPayment>(at, OfferId, 1);
     }},
    {"Pass",
     [](const UserBankItem* at) -> Keep<MetaPayment> { return Make<CafePassMetaPayment>("cafe", at, 0); }},
    {"NoAds", [](const UserBankItem* at) -> Keep<MetaPayment> { return Make<NoAdsMetaPayment>(at); }},
};

class PurchaseStory : public StoryTest, public testing::WithParamInterface<Family> {
protected:
    void SetUp() override {
        hand.StartAt(3);
        hand.ReachMenu();
        if (*GetParam().offer) {
            Json offer = Json::Parse(GetParam().offer);
            offer.Set("tm", GameTime::Now() + Hand::Days(1));
            Offers()[OfferId] = offer;
        }
        _coins = Saved(Item::MONEY1);
        _bombs = Saved(Item::BOMB_TNT);
    }

    static BaseApiResponse& Profile() { return *Game::ServiceProvider->Data(); }
    static OrderedMap<int, Json>& Offers() { return Profile().GetRemote().GetOffers(); }
    static Store& TheStore() { return *OutsideServices::All().store; }
    static std::string Product() { return UserBank::Position(Position)->ProductId(); }

    static void Buy() {
        const UserBankItem* position = UserBank::Position(Position);
        Game::User->Bank->Buy(position, GetParam().make(position));
    }
    void BuyWhileTheServerIs(Mischief mischief) {
        for (const char* words : {"Query Error", "can't be read", "[PurchaseHandler] Exception"})
            Expect(words);
        hand.Connection().Once(mischief, "check_payment");
        Buy();
        hand.Wait(1);
    }
    void Restart() {
        hand.Kill();
        hand.Start();
    }

    /// The purchase is over for everybody, and the player has its goods so often.
    void ExpectBought(int times) {
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
        EXPECT_FALSE(Game::Loader->IsShowing());
        EXPECT_FALSE(AbstractStorePurchases::Current()->IsOpen(Product()));
        EXPECT_EQ(Saved(Item::MONEY1) - _coins, times * PositionCoins);
        EXPECT_EQ(Saved(Item::BOMB_TNT) - _bombs, times * GetParam().bombs);
        if (times == 0) EXPECT_FALSE(log->Has("TextRewardWindow"));
        EXPECT_FALSE(log->Has("simulated:")) << "a signature is in the log";
    }

private:
    int _coins = 0, _bombs = 0;
};
INSTANTIATE_TEST_SUITE_P(, PurchaseStory, testing::ValuesIn(Families),
                         [](const auto& info) { return info.param.name; });
} // namespace

TEST_P(PurchaseStory, NothingIsGivenUntilTheStoreHasCharged) {
    for (const Ending ending : {Ending::Cancel, Ending::Failure, Ending::Never}) {
        Simulation::Answer("buy", {ending});
        Buy();
        EXPECT_TRUE(Game::Locker->IsLocked);
        ExpectBought(0);
        EXPECT_EQ(Profile().MetaPayments.Has(Product()), ending == Ending::Never);
    }
    Restart();
    ExpectBought(0);
    Buy();
    ExpectBought(1);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
    EXPECT_TRUE(Profile().MetaPayments.Empty());
}

TEST_P(PurchaseStory, AStoreThatAnswersLateAndTwiceAfterTheOffersEnd) {
    Simulation::Answer("buy", {.delay = UserBank::LongestWait + 10});
    const auto report = std::make_shared<StoreProduct>();
    TheStore().Purchased.Add(log, [report](const StoreProduct& product) { *report = product; });
    Buy();
    ExpectBought(0);
    Offers().Remove(OfferId);
    hand.WaitUntil("the store", [&] { return !report->id.empty(); });
    TheStore().Purchased.Raise(StoreProduct(*report));
    ExpectBought(1);
    TheStore().Purchased.Raise(StoreProduct(*report));
    ExpectBought(1);
}

TEST_P(PurchaseStory, TheGameEndsWhileTheServerIsAsked) {
    int times = 0;
    for (const Mischief mischief : {Mischief::Silent, Mischief::LosingAnswer, Mischief::Refusing}) {
        if (times > 0) Offers().Remove(OfferId); // it is sold out
        BuyWhileTheServerIs(mischief);
        Restart();
        ExpectBought(++times);
    }
}

TEST_P(PurchaseStory, ALostAnswerIsAskedForAgain) {
    BuyWhileTheServerIs(Mischief::LosingAnswer);
    hand.Tap("NoConnectionWindow/Btn");
    ExpectBought(1);
}

TEST_P(PurchaseStory, BuyingAgainAfterAFailureTakesUpWhatWasPaid) {
    BuyWhileTheServerIs(Mischief::Garbling);
    hand.ReachMenu();
    Simulation::AlwaysAnswer("buy", {Ending::Never});
    Buy();
    ExpectBought(1);
}

TEST_P(PurchaseStory, TheGameReloadsWhileTheServerIsAsked) {
    BuyWhileTheServerIs(Mischief::Late);
    Game::Reload(false, true);
    hand.Wait(InProcessTransport::LateSeconds);
    ExpectBought(1);
}

TEST_P(PurchaseStory, TheGameEndsBetweenAnyTwoWrites) {
    namespace fs = std::filesystem;
    const TemporaryFolder* const disk = &hand.Folder;
    const auto copies = std::make_shared<std::vector<std::string>>();
    Subscription copying = LogLines().Add(log, [=](const LogLine& line) {
        const auto has = [&](const char* words) { return line.text.find(words) != std::string::npos; };
        const bool isStep = has("Request local") && !has("fllogs") && !has("get_pp");
        const bool isCharged = AbstractStorePurchases::Current()->IsOpen(Product());
        if (!isCharged || !(isStep || has("Server purchase success"))) return;
        fs::copy(disk->path, copies->emplace_back(disk->path + "." + std::to_string(copies->size())),
                 fs::copy_options::recursive);
    });
    Buy();
    hand.WaitUntil("the purchase", [] { return Game::User->Bank->PayCount > 0; });
    copying.End();
    ASSERT_GE(copies->size(), 4u);

    for (const std::string& copy : *copies) {
        SCOPED_TRACE(copy);
        hand.Quit();
        fs::remove_all(disk->path);
        fs::rename(copy, disk->path);
        // The worst case for each: the note of the started purchase was not struck out either.
        if (PurchaseHandler::Load().empty()) PurchaseHandler::SaveOriginalBankId("kx_1", Position);
        hand.Start();
        ExpectBought(1);
    }
}

TEST_F(StoryTest, ACheapReceiptBuysNoDearPosition) {
    Expect("another product");
    hand.StartAt(3);
    hand.ReachMenu();
    const int coins = Saved(Item::MONEY1);
    PurchaseHandler::SaveOriginalBankId("kx_1", 2);
    OutsideServices::All().store->Buy("kx_1");
    hand.Wait(2);
    EXPECT_TRUE(log->Has("The receipt is for another product"));
    EXPECT_EQ(Saved(Item::MONEY1), coins);
}

TEST_P(PurchaseStory, BuyingAgainBeforeTheStoreIsReadySpoilsNothingThatWasPaid) {
    BuyWhileTheServerIs(Mischief::Silent);
    hand.Kill();
    Simulation::Answer("store start", {.delay = 40});
    hand.Start();
    Buy();
    hand.Tap("NoConnectionWindow/Btn");
    hand.Wait(40);
    ExpectBought(1);
}

TEST_P(PurchaseStory, ASecondTryDoesNotSpoilAFirstThatIsChargedLate) {
    Simulation::Answer("buy", {.delay = UserBank::LongestWait + 15});
    Buy();
    ExpectBought(0);
    Simulation::Answer("buy", {Ending::Cancel});
    Buy();
    hand.Wait(15);
    ExpectBought(1);
}
