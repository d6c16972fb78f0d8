/*
 * Takes bank purchases through a simulated store and server and checks what the player's profile
 * ends up with. The fixture puts the store in place; most tests then call Connect, which loads the
 * purchases and lets simulated time run, before Buy or the store itself starts a payment. The
 * scripted answer to check_payment steers the result: an empty object lets the goods be credited,
 * was_pay marks a payment the server already knows, and no answer leaves the purchase open. Other
 * tests take the same goods through receipts, a second store class and social pages, and the last
 * two compare the catalogue and the shelf.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "core/BuildSettings.h"
#include "core/Utils.h"
#include "engine/device/Device.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/SimulatedStore.h"
#include "engine/device/Simulation.h"
#include "engine/time/Engine.h"
#include "net/operations/PaymentOperations.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferLadder.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/OfferPayments.h"
#include "offers/store/CreditedPurchases.h"
#include "offers/store/HuaweiIAP.h"
#include "offers/store/SocialPurchase.h"
#include "offers/store/StoreIAP.h"
#include "platform/PlatformMobile.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/adverts/UserAdvertSavedData.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "social/adapters/page/VKSocialAdapter.h"
#include "ui/windows/bank/BankShelf.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
class BankTest : public PlayerTest {
protected:
    // Members with initialisers are set up before this body runs, so store already exists when it
    // is handed out here.
    BankTest() {
        OutsideServices::All().store = store;
        Game::Mobile = Make<PlatformMobile>();
        server->Answers["check_payment"] = "{}";
    }
    static AbstractStorePurchases& Purchases() { return *AbstractStorePurchases::Current(); }
    // Three simulated seconds give the start of the store and the fetch of its products time to
    // finish, or to fail where a test has scripted that.
    static void Connect() {
        Purchases().OnGameLoad();
        Engine::RunSeconds(3);
    }
    // Without a context the purchase is for the plain goods of the position. The three frames let
    // a purchase that has nothing to wait for settle, so most tests check the returned promise at
    // once; those that expect a delay run the engine further themselves.
    static Promise<> Buy(int id, Keep<MetaPayment> context = nullptr) {
        const UserBankItem* position = UserBank::Position(id);
        const Promise<> bought =
            User().Bank->Buy(position, context ? context : Make<ShopMetaPayment>(position));
        Engine::RunFrames(3);
        return bought;
    }
    static std::vector<int> Ids(const BankShelf::Packs& packs) {
        std::vector<int> ids;
        for (const UserBankPackItem* pack : packs) ids.push_back(pack->Id);
        return ids;
    }

    const Keep<SimulatedStore> store = Make<SimulatedStore>();
    // The balance before the test body runs. Expectations are written as differences from it:
    // position 1 brings 500 coins and position 2 brings 3000, hence the 3500 for both.
    const int coins = Count(Coins);
};

// Rejects the first confirmation and accepts those after it, which imitates a follow-up that
// breaks off once the payment itself has gone through.
struct FailsOnce : ShopMetaPayment {
    using ShopMetaPayment::ShopMetaPayment;
    Promise<> OnConfirm() override { return ++calls == 1 ? Promise<>::Rejected() : Promise<>::Resolved(); }
    int calls = 0;
};
} // namespace

TEST_F(BankTest, StatisticsTakeWhatIsPresentAndAreSaved) {
    Receive(R"({"user":{"bank":{"b_weight":5}}})");
    // The record has a weight but no pay_count, and this counts as one payment. The purchase below
    // must therefore make it two, with a weight sum of 6, and both must outlive the restart.
    EXPECT_EQ(User().Bank->FixedPayCount(), 1);
    Connect();
    Buy(1);
    Restart();
    EXPECT_EQ(User().Bank->PayCount, 2);
    EXPECT_EQ(User().Bank->UserBuyWeightSum, 6);
    Receive(R"({"user":{"bank":{"pay_count":7},"advert_data":{"buy_moves":3}}})");
    // A field that is absent from a message is not a zero: empty records must leave the 5, the 7
    // and the 3 alone. The loop checks them in memory first and then as read back by Restart.
    Receive(R"({"user":{"bank":{},"advert_data":{}}})");
    for (const char* when : {"at once", "after a restart"}) {
        EXPECT_EQ(User().Bank->UserBuyWeight, 5) << when;
        EXPECT_EQ(User().Bank->PayCount, 7) << when;
        EXPECT_EQ(User().AdvertData->BuyMovesWatched, 3) << when;
        Restart();
    }
}

TEST_F(BankTest, PricesComeFromTheStoreAndAMissingProductStopsNothing) {
    Game::Settings->IAPPrefixOld = "old_";
    Restart();
    server->Answers["check_payment"] = "{}";
    store->Describe({.id = "kx_1", .available = true, .priceText = "$0.49"});
    store->Describe({.id = "kx_2"});
    // Nothing has been fetched yet and kx_2 is described without a price text, so the label has to
    // come from the position itself.
    EXPECT_EQ(UserBank::Position(2)->Label(), "$4.99") << "by its tier";
    const Promise<> refresh = Purchases().RefreshProducts();
    // A second call while the first is still running gets the same promise, so callers share one
    // refresh. It must resolve although kx_2 can't be sold.
    EXPECT_EQ(Purchases().RefreshProducts(), refresh);
    Connect();
    EXPECT_TRUE(refresh.IsResolved());

    std::string old;
    // The old price is a different one from the current $0.49 of the store. Position 3 has none,
    // which the method tells by returning false.
    EXPECT_TRUE(UserBank::Position(1)->TryGetOldBankItemPriceString(old));
    EXPECT_EQ(old, "$0.99");
    EXPECT_FALSE(UserBank::Position(3)->TryGetOldBankItemPriceString(old));
    // One product that is not for sale must not hold up the others: position 2 is refused,
    // position 1 still sells, and an id like 999 ends in a rejected promise too.
    EXPECT_TRUE(Buy(2).IsRejected());
    EXPECT_TRUE(Buy(1).IsResolved());
    EXPECT_TRUE(Buy(999).IsRejected());
}

TEST_F(BankTest, AFailedFetchIsTriedAgainWhenThePlayerWantsToBuy) {
    store->Describe({.id = "kx_2"});
    // The answers are queued for successive starts, the second of which fails, so Connect ends
    // without refreshed products.
    Simulation::Answer("store start", {});
    Simulation::Answer("store start", {SimulatedAnswer::Ending::Failure, "Busy"});
    Connect();
    ASSERT_FALSE(Purchases().IsInitedAndRefreshed());

    // The wish to buy has to set off a new fetch and wait for it. That takes longer than the three
    // frames in Buy, hence the extra second before the promise is checked.
    const Promise<> bought = Buy(1);
    Engine::RunSeconds(1);
    EXPECT_TRUE(bought.IsResolved());
}

TEST_F(BankTest, RestoringNamesWhatIsOwnedAndDeliversIt) {
    Connect();
    // With no answer from the server neither purchase may be credited, and both stay open for the
    // restore below.
    server->Answers.clear();
    Buy(1);
    Buy(2);
    EXPECT_EQ(Count(Coins), coins);

    server->Answers["check_payment"] = "{}";
    // Only kx_2 is both asked for and owned, so it alone is named. Delivery doesn't depend on that
    // list: the open purchase of kx_1 is credited as well, which makes 500 + 3000.
    const auto owned = Purchases().RestorePayments({"kx_2", "kx_3"});
    Engine::RunSeconds(1);
    EXPECT_THAT(owned.Get(), ElementsAre("kx_2"));
    EXPECT_EQ(Count(Coins), coins + 3500);
    EXPECT_THAT(Purchases().NotProcessed(), ElementsAre());
}

TEST_F(BankTest, TheEntryThatWasLookedUpIsTheOneRemoved) {
    for (const int id : {12, 0, 15}) PurchaseHandler::SaveOriginalBankId("p", id);
    PurchaseHandler::SaveOriginalBankId("q", 3);
    // The lookup goes from the newest entry back and passes over an id of 0. Of 12, 0 and 15 it
    // gives 15, then 12, and 0 only when nothing else is left. RemovePayments must take out the
    // very entry that was found, so the one with 0 and the one of q remain at the end.
    for (const int id : {15, 12, 0}) {
        EXPECT_EQ(PurchaseHandler::GetOriginalBankIdByProductIdReverse("p"), id);
        PurchaseHandler::RemovePayments("p");
    }
    EXPECT_EQ(WriteJson(PurchaseHandler::Load()),
              R"([{"Id":0,"Pos":"p","OrderId":null},{"Id":3,"Pos":"q","OrderId":null}])");
}

TEST_F(BankTest, AFailedFollowUpKeepsThePurchaseOpen) {
    Connect();
    const auto context = Make<FailsOnce>(UserBank::Position(1));
    EXPECT_TRUE(Buy(1, context).IsRejected());
    EXPECT_TRUE(Purchases().IsOpen("kx_1"));

    // The server now knows the payment, so the retry may only run the follow-up again. The coins
    // must end at 500 more, not 1000, and the purchase closes because the second OnConfirm
    // succeeds.
    server->Answers["check_payment"] = R"({"was_pay":true})";
    Purchases().CheckNotProcessed();
    EXPECT_EQ(context->calls, 2);
    EXPECT_FALSE(Purchases().IsOpen("kx_1"));
    EXPECT_EQ(Count(Coins), coins + 500);
}

TEST_F(BankTest, APaidStepThatIsTakenUpAgainDoesNotSetTheLadderBack) {
    Connect();
    Profile().GetRemote().GetOffers()[9] = Json::Parse(
        R"({"type":"ladder","availible_item_id":0,"th":{"1":{"pos":1},"2":{"drop":3}},"tm":)" + In(99) + "}");
    User().Offers->Update(Profile().GetRemote().GetOffers());
    UserOfferLadder& ladder = *User().Offers->GetByType<UserOfferLadder>();
    server->Answers["del_pp"] = "{}"; // as if the game had ended before it
    Buy(1, Make<OfferLadderMetaPayment>(UserBank::Position(1), 9, 1));
    ladder.DropItems(ladder.Steps[2]);

    // By now step 1 is bought and step 2 taken, but the context of the purchase is still stored.
    // Running its callback once more takes up step 1 again, and LastBuyItemId must stay at 2
    // instead of falling back to 1.
    EXPECT_TRUE(User().Bank->ExecSuccessCallback("kx_1").IsResolved());
    EXPECT_EQ(ladder.LastBuyItemId, 2);
}

TEST_F(BankTest, APurchaseFromElsewhereIsCreditedUnlessTheServerKnowsIt) {
    Connect();
    // The store starts these purchases itself, so there is no context from Buy. The first round
    // credits 500 coins and the second nothing, which is why both expect the same balance. Each
    // must close its purchase, or it would come up again.
    for (const char* answer : {"{}", R"({"was_pay":true})"}) {
        server->Answers["check_payment"] = answer;
        store->Buy("kx_1");
        Engine::RunFrames(3);
        EXPECT_EQ(Count(Coins), coins + 500) << answer;
        EXPECT_FALSE(Purchases().IsOpen("kx_1"));
    }
    EXPECT_FALSE(log->Has("metaPaymentIsEmpty"));
}

TEST_F(BankTest, PaymentsOfOneProductShareNoGoods) {
    Connect();
    const int bombs = Count(11);
    const auto pack = [](int count) {
        return Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, UserBank::Position(1), 900,
                                          std::vector<ItemCount>{{11, count}});
    };
    // This pack is recorded and paid, yet its goods were not handed out before the run ended.
    SendAndApply(AddMetaPaymentOperation(pack(3)->ToJson()));
    SendAndApply(PaymentOperation({.Position = 1, .TransactionId = "of an earlier run, which ended here"}));
    server->Answers["check_payment"] = R"({"payment":[{"id":11,"cnt":4}]})"; // what is sold there by now
    // The new purchase brings the 4 named by the server, and the 3 of the earlier pack still have
    // to come: 3 + 4 = 7. Neither payment may use up or replace the goods of the other.
    store->Buy("kx_1");
    Engine::RunFrames(3);
    EXPECT_EQ(Count(11), bombs + 7);

    const std::string transaction = "of a game that has given way to this one";
    CreditedPurchases::Add(transaction, 1, pack(5));
    SendAndApply(AddMetaPaymentOperation(pack(100)->ToJson())); // not paid yet
    // The transaction is already tied to the pack of 5, so that pack must be given and not the
    // recorded but unpaid one of 100: 7 + 5 = 12.
    Purchases().Handler->PurchaseSuccessful("kx_1", {.TransactionId = transaction}, "");
    User().Bank->ExecSuccessCallback("kx_1");
    EXPECT_EQ(Count(11), bombs + 12);
}

TEST_F(BankTest, WhatARefusedPurchaseWasForIsGivenForOnePayment) {
    Connect();
    const int bombs = Count(11);
    // The cancelled purchase leaves its pack on record. The next payment for the product takes it,
    // so item 11 rises by 3 once, while each of the two payments brings its 500 coins.
    Simulation::Answer("buy", {SimulatedAnswer::Ending::Cancel});
    Buy(1, Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, UserBank::Position(1), 900,
                                      std::vector<ItemCount>{{11, 3}}));
    for (const int payments : {1, 2}) { // begun in this game by nobody, as far as it knows
        store->Buy("kx_1");
        Engine::RunFrames(3);
        EXPECT_EQ(Count(Coins), coins + payments * 500);
        EXPECT_EQ(Count(11), bombs + 3);
    }
}

TEST_F(BankTest, WhatAnotherGameHadComesWholeAlsoWhileAnEqualPurchaseIsLeftUnanswered) {
    Connect();
    Simulation::Answer("buy", {SimulatedAnswer::Ending::Never});
    Buy(1);
    // One second past the longest wait the purchase still has no answer. The credited pack is for
    // the same position, and its 5 items must come in full rather than be held back or set off
    // against that purchase.
    Engine::RunSeconds(UserBank::LongestWait + 1);
    const int bombs = Count(11);
    CreditedPurchases::Add("of another game", 1,
                           Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, UserBank::Position(1),
                                                      900, std::vector<ItemCount>{{11, 5}}));
    CreditedPurchases::GiveWhatCanBe();
    EXPECT_EQ(Count(11), bombs + 5);
}

TEST_F(BankTest, EachPlatformProvesAPurchaseInItsOwnWay) {
    const std::string usual = Device::About().platform;
    BuildSettings::Instance().windowsStoreSalt = "salt";
    Game::SessionKey = 4;
    const std::string payload = R"({"json":"bought","signature":"signed"})";
    // Each row gives the platform, then the expected signature, data and transaction. Android
    // takes signature and data out of the payload, while iOS sends the payload whole. The Windows
    // signature is a hash over the session key 4, the player's id 7, the transaction T and the
    // salt, joined without separators. Linux gets a proof with empty fields.
    const std::array<std::string, 4> cases[] = {{"Android", "signed", "bought", "T"},
                                                {"iOS", "", payload, "T"},
                                                {"Windows", Utils::Hash("47Tsalt"), payload, "T"},
                                                {"Linux", "", "", ""}};
    for (const auto& expected : cases) {
        Device::About().platform = expected[0];
        const PurchaseProof proof = *PurchaseReceipt{"Some", "T", payload}.Proof();
        EXPECT_THAT(expected, ElementsAre(expected[0], proof.Signature, proof.Data, proof.TransactionId));
    }
    Device::About().platform = "Android";
    // On Android the payload has to be parsed, so broken JSON gives no proof at all. Its text must
    // stay out of the log.
    EXPECT_FALSE((PurchaseReceipt{"Some", "T", "{secret"}.Proof()));
    EXPECT_FALSE(log->Has("secret"));
    // The device and the build settings are shared objects, so the changes are undone for the
    // tests that follow.
    Device::About().platform = usual;
    BuildSettings::Instance().windowsStoreSalt.clear();
}

TEST_F(BankTest, AnUnreadableReceiptStaysOpen) {
    // A store that owns one purchase whose receipt can't be parsed. Nothing can be proved to the
    // server with it, so reaching Confirm fails the test.
    struct Garbled : Store {
        Promise<> Start() override { return Promise<>::Resolved(); }
        Promise<> FetchMore(std::vector<Wanted>) override { return Promise<>::Resolved(); }
        std::vector<StoreProduct> Products() const override {
            return {{.id = "kx_1", .available = true, .receipt = "{"}};
        }
        void Confirm(const std::string&) override { ADD_FAILURE() << "confirmed"; }
    };
    OutsideServices::All().store = Make<Garbled>();
    Connect();
    EXPECT_THAT(Purchases().NotProcessed(), ElementsAre("kx_1"));
}

TEST_F(BankTest, ContextsComeBackAsTheirKinds) {
    const auto aid = MetaPayment::FromJson(Json::Parse(
        R"({"type":"first_aid_small","bank_id":2,"items":[{"id":11,"cnt":1},{"id":25,"cnt":2}]})"));
    // A cast to a reference throws when the context is of another kind, so a wrong type ends the
    // test here.
    auto& moves = dynamic_cast<FirstAidMetaPayment&>(*aid);
    EXPECT_EQ(moves.BankItem(), UserBank::Position(2));
    // Item 25 stands for moves: 2 of it make 10, and none once MovesCount is 0. ItemsWithoutMoves
    // leaves it out, so only item 11 remains.
    EXPECT_EQ(moves.MovesBought(), 10);
    moves.MovesCount = 0;
    EXPECT_EQ(moves.MovesBought(), 0);
    EXPECT_THAT(moves.ItemsWithoutMoves(), ElementsAre(testing::Field(&ItemCount::ItemId, 11)));

    // A type that isn't known still gives a context instead of null. It keeps the type and the
    // product, writes a bank_id of 0 and drops offer_id.
    const auto unknown =
        MetaPayment::FromJson(Json::Parse(R"({"type":"offer_ladder","product_id":"p","offer_id":1})"));
    EXPECT_EQ(unknown->ToJson().Print(), R"({"type":"offer_ladder","product_id":"p","bank_id":0})");
    EXPECT_TRUE(log->Has("Payment type (offer_ladder) missing in meta payment"));
}

TEST_F(BankTest, TheOtherStoreSendsItsToken) {
    Game::Mobile->Purchases = Make<HuaweiIAP>();
    EXPECT_FALSE(Purchases().GetProduct("kx_1"));
    Connect();
    EXPECT_TRUE(Buy(1).IsResolved());
    EXPECT_EQ(store->developerPayload, R"({"uid":"7"})");
    // The token made by the simulated store has to reach the server, while the last check keeps it
    // out of the log.
    EXPECT_THAT(server->RequestOf("check_payment")["purchase_token"].Text(), HasSubstr("simulated:"));
    EXPECT_EQ(Count(Coins), coins + 500);
    EXPECT_FALSE(log->Has("simulated:"));
}

TEST_F(BankTest, APagesTransactionsAreCreditedOnceEachAfterTheStart) {
    struct Page : AbstractSocialAdapter {
        Page()
            : AbstractSocialAdapter({}) {}
        // A transaction in this test is a bare number, which serves as the id of the position.
        TransactionQueueData ParseTransactionQueue(const Json& data) const override {
            return {static_cast<int>(data.Integer()), "sig"};
        }
    };
    Game::Social = Object::New("Social")->Add<SocialNetwork>();
    Game::Social->Adapter = Make<Page>();
    const auto page = Make<SocialPurchase>();
    // These arrive before the game has started, so they must be held back. After the start a and b
    // are credited once each, 500 + 3000, although a is reported twice; 999 matches no position
    // and must not stop the others.
    page->OnServerPaymentTransaction({{"unknown", 999}, {"a", 1}, {"b", 2}});
    EXPECT_EQ(Count(Coins), coins);
    page->OnGameStart();
    page->OnServerPaymentTransaction({{"a", 1}});
    EXPECT_EQ(Count(Coins), coins + 3500);

    page->MakePurchase(*UserBank::Position(1), "bank", {}); // this page sells nothing
    EXPECT_TRUE(log->Has("cancel payment"));
}

TEST_F(BankTest, APagesDialogGivesNothingUntilTheServerHasReportedItsPayment) {
    const auto host = Make<SimulatedHostPage>();
    OutsideServices::All().page = host;
    Game::Social = Object::New("Social")->Add<SocialNetwork>();
    Game::Social->Adapter = Make<VKSocialAdapter>(SocialAdapterParams());
    const auto page = Make<SocialPurchase>();
    page->OnGameStart();
    const int bombs = Count(11);
    // Records the pack, opens the dialog and lets the page report success. The resolved promise
    // only ends the dialog; the goods come with OnServerPaymentTransaction.
    const auto buy = [&] {
        const auto pack = Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, UserBank::Position(1),
                                                     900, std::vector<ItemCount>{{11, 3}});
        SendAndApply(AddMetaPaymentOperation(pack->ToJson()));
        const Promise<> dialog = page->MakePurchase(*UserBank::Position(1), "offer", {});
        EXPECT_EQ(host->calls.back().function, "payment");
        host->Called.Raise(R"({"name":"onPayment","data":true})");
        EXPECT_TRUE(dialog.IsResolved());
    };
    const Json paid = Json::Map{{"item_id", 1}, {"sig", "signed"}};

    buy();
    EXPECT_EQ(Count(11), bombs);
    page->OnServerPaymentTransaction({{"first", paid}});
    EXPECT_EQ(Count(11), bombs + 3);

    buy();
    // The transaction named first has been used up, so repeating it must not pay for the second
    // pack. Only a new name does, and two payments make 6 items and 1000 coins.
    page->OnServerPaymentTransaction({{"first", paid}});
    EXPECT_EQ(Count(11), bombs + 3) << "an old payment doesn't buy the next pack";
    page->OnServerPaymentTransaction({{"second", paid}});
    EXPECT_EQ(Count(11), bombs + 6);
    EXPECT_EQ(Count(Coins), coins + 1000);

    buy();
    // Two more dialogs stay unanswered, one for the same position and one for another. The payment
    // for position 1 must still find its recorded pack: three packs of 3 make 9.
    page->MakePurchase(*UserBank::Position(1), "offer", {});
    page->MakePurchase(*UserBank::Position(2), "bank", {});
    page->OnServerPaymentTransaction({{"third", paid}});
    EXPECT_EQ(Count(11), bombs + 9) << "a dialog that never answered may have charged";
}

TEST_F(BankTest, ThePageOfEachNetworkSellsWhatPhonesDo) {
    // Collects only the goods of each position, so prices and labels may differ between networks
    // without failing the comparison.
    const auto sold = [] {
        std::map<int, std::string> goods;
        for (const auto& [id, position] : User().Bank->All) goods[id] = WriteJson(position->BuyItems);
        return goods;
    };
    const std::map<int, std::string> onPhones = sold();
    // Two empty catalogues would compare as equal and prove nothing.
    ASSERT_FALSE(onPhones.empty());
    for (const char* network : {SocialNetwork::VKONTAKTE, SocialNetwork::ODNOKLASSNIKI, SocialNetwork::MOJMIR,
                                SocialNetwork::FACEBOOK, SocialNetwork::FACEBOOK_2}) {
        // The network has to be set before the packaged data is loaded, so that the load and the
        // restart work with the right one.
        SocialNetwork::Network = network;
        LoadPackaged();
        Restart();
        EXPECT_EQ(sold(), onPhones) << network;
    }
}

TEST_F(BankTest, TheShelfFollowsLevelAndWeight) {
    const UserBankPacks::List& packs = User().BankPacks->NormalBankPacks;
    SetLevel(9);
    EXPECT_THAT(Ids(BankShelf::All(packs)), ElementsAre(12, 4, 5, 8, 6, 9, 10));
    SetLevel(15);
    // Level and weight are raised together: 13, 14 and 15 then appear behind 4, and 11 at the end.
    User().Bank->UserBuyWeight = 5;
    EXPECT_THAT(Ids(BankShelf::All(packs)), ElementsAre(12, 4, 13, 14, 15, 5, 8, 6, 9, 10, 11));
    // Selection returns as many packs as asked for and keeps the order of the shelf, but passes
    // over 13, 14 and 15.
    EXPECT_THAT(Ids(BankShelf::Selection(packs, 4)), ElementsAre(12, 4, 5, 8));
    EXPECT_THAT(Ids(BankShelf::Selection(packs, 5)), ElementsAre(12, 4, 5, 8, 6));
}
