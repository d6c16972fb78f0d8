/*
 * Checks what the local server does with items: rewards, purchases, gifts, collections, the wheel,
 * and what the real server says about the player. A test gives Check rows of a title, a starting
 * profile, operations, the expected profile and the expected answer to the last operation. Items
 * are keyed by number, and a value is either a count or, for bonuses that run for a time, the
 * moment at which they end on a clock that stands at 100000. Some tests first fix the random draw
 * or change the configuration, which has to happen before the operations are sent.
 */
#include "config/StaticData.h"
#include "config/items/Drop.h"
#include "config/items/Drops.h"
#include "config/items/Items.h"
#include "engine/data/Files.h"
#include "net/operations/BankOperations.h"
#include "net/operations/CollectionOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/PaymentOperations.h"
#include "net/operations/TaskOperations.h"
#include "net/operations/TeamOperations.h"
#include "net/operations/TestOperations.h"
#include "net/operations/UserOperations.h"
#include "net/operations/WheelOperations.h"
#include "service/local/LocalTest.h"

namespace {
class LocalItems : public LocalTest {
protected:
    // Sends the item through the same rules as a reward, so what ends up in the profile can be
    // another item: boxes are opened, and time and lives are converted.
    static Operation Give(int id, int count) { return AddItemsTestOperation(ItemCount(id, count)); }
    /// Items, for a profile or an answer.
    static std::string Has(const std::string& items) { return R"({"user":{"items":{)" + items + "}}}"; }
};
} // namespace

TEST_F(LocalItems, EachKindOfRewardFollowsItsRule) {
    // Item 8 is 1800 seconds of item 6. An end that lies in the past doesn't count, so one gives
    // 101800 and two more give 105400. Lives are kept as a moment too, 1800 seconds for each: five
    // full ones are 100000 - 9000 = 91000. From 92800 three lives fill the one that is missing,
    // and 2 go into add. The first 202 is kept as a card, and the other three become 3 tokens of
    // item 15 apiece. The doubler adds another 60 seconds to the booster that is running. Counts
    // stop at 2147483647.
    Check({
        {"time starts now and adds up",
         Has(R"("6":500)"),
         {Give(8, 1), Give(8, 2)},
         Has(R"("6":105400,"8":null)"),
         R"({"c_items":{"6":{"c":3600,"r":105400}},"user":{"items":{"6":105400}}})"},
        {"a refill",
         R"({"user":{"lives":{"tmempty":100000}}})",
         {Give(4, 1)},
         "{}",
         R"({"c_items":null,"user":{"lives":{"tmempty":91000}}})"},
        {"lives above the maximum",
         R"({"user":{"lives":{"tmempty":92800}}})",
         {Give(5, 3)},
         R"({"user":{"lives":{"tmempty":91000,"add":2}}})"},
        {"picks",
         R"({"global":{"temple":{"caribbean":{"local":{"picks":1}}}}})",
         {Give(13, 4)},
         "{}",
         R"({"c_items":null,"global":{"temple":{"caribbean":{"local":{"picks":5}}}}})"},
        {"a box is opened", "{}", {Give(12, 3)}, Has(R"("10":6,"12":null)")},
        {"second cards are tokens", "{}", {Give(202, 3), Give(202, 1)}, Has(R"("202":1,"15":9)")},
        {"a new card is promised, whatever its stars",
         Has(R"("201":1)"),
         {Give(17, 1)},
         Has(R"("202":1,"15":null)")},
        {"cards repeat only when none is left", "{}", {Give(17, 2)}, Has(R"("201":1,"202":1,"15":null)")},
        {"an avatar comes once",
         "{}",
         {Give(101, 1), Give(101, 1)},
         Has(R"("101":1)"),
         R"({"c_items":null})"},
        {"the doubler prolongs what runs",
         Has(R"("26":100010)"),
         {Give(28, 600)},
         Has(R"("26":100070,"28":100600)")},
        {"counts don't wrap", Has(R"("1":2147483000)"), {Give(1, 9000)}, Has(R"("1":2147483647)")},
        {"unknown items give nothing", "{}", {Give(999, 1)}, "{}", R"({"c_items":null})"},
    });
}

// The card from the first crate has to count as owned before the second is drawn. Otherwise the
// fixed draw would bring 201 twice, and the second one would turn into tokens of item 15.
TEST_F(LocalItems, CardsOfOneCrateAreNotNewInTheNext) {
    DrawAlways(0);
    Check({{"two crates", "{}", {Give(18, 2)}, Has(R"("201":1,"202":1,"15":null)")}});
}

TEST_F(LocalItems, AreBoughtAndUsed) {
    // Ask makes the operation from the JSON of a request, as the client would send it. Naming it
    // once keeps the rows short.
    const auto buy = Ask<ItemBuyOperation>;
    // Shop item 1 costs 20 coins and gives 2 of item 10, so three cost 60 and give 6. With 59
    // coins nothing is bought, not even the two that could be paid. Shop item 2 is paid by an
    // advert, and the request proves that by its adp_id. Using two of the lives that were sent
    // moves tmempty back by 2 * 1800 seconds, from 100000 to 96400, and takes the first two
    // senders off the list.
    Check({
        {"three at once",
         Has(R"("1":60)"),
         {buy(R"({"id":1,"count":3})")},
         "{}",
         R"({"c_items":{"1":{"c":-60,"r":0},"10":{"c":6}},"user":{"items":{"1":0,"10":6}}})"},
        {"as a drop",
         Has(R"("1":20)"),
         {buy(R"({"id":1,"drop":true})")},
         "{}",
         R"({"drop":[{"drop":[{"id":10,"cnt":2}]}]})"},
        {"too dear",
         Has(R"("1":59)"),
         {buy(R"({"id":1,"count":3})")},
         "same",
         R"({"error":"Not enough item 1"})"},
        {"for an advert", "{}", {buy(R"({"id":2,"adp_id":4})")}, Has(R"("10":1)")},
        {"without it", "{}", {buy(R"({"id":2})")}, "same", R"({"error":"Advert wasn't watched"})"},
        {"unknown", "{}", {buy(R"({"id":9})")}, "same", R"({"error":"No shopItem id = 9"})"},
        {"lives that were sent",
         R"({"user":{"items":{"3":3},"lives":{"tmempty":100000,"u":["a","b","c"]}}})",
         {Ask<ItemUseOperation>(R"({"id":3,"cnt":2})")},
         "{}",
         R"({"user":{"items":{"3":1},"lives":{"tmempty":96400,"u":["c"]}}})"},
    });
}

TEST_F(LocalItems, PurchasesAreCreditedAndCounted) {
    // Stores what a purchase is for under its product_id, before the payment itself. The bank_id
    // tells the stored contexts apart in the rows below.
    const auto store = [](const char* context) { return AddMetaPaymentOperation(Json::Parse(context)); };
    const auto coins = store(R"({"product_id":"coins","bank_id":1})"),
               other = store(R"({"product_id":"other","bank_id":2})");
    // The same position bought in two stores is credited twice, 2 * 1000 coins. A profile with a
    // b_weight but no sum starts from that weight: 10 + 5 = 15, and the purchase counts as the
    // second. Of several contexts for one product the newest is in meta and the older ones are in
    // earlier. Deleting brings back the last of these, here bank_id 3, even where the list was
    // nested inside meta. Contexts marked over are passed by until one without the mark is found.
    // A refused purchase is moved to the player's settings instead of being lost.
    Check({
        {"in either store",
         "{}",
         {Ask<PaymentOperation>(R"({"pos":1})"), Ask<PaymentHuaweiOperation>(R"({"pos":1})")},
         Has(R"("1":2000,"10":4)"),
         R"({"payment":[{"id":1,"cnt":1000},{"id":10,"cnt":2}]})"},
        {"unknown",
         "{}",
         {Ask<PaymentOperation>(R"({"pos":9})")},
         "same",
         R"({"error":"No bankItem id = 9"})"},
        {"statistics",
         R"({"user":{"bank":{"b_weight":10},"user_state":{"state":"unknown"}}})",
         {BankItemBuyOperation({}, 5)},
         "{}",
         R"({"user_state":"guest","user":{"bank":{"b_weight":10,"b_weight_sum":15,"pay_count":2,"level_last_pay":5}}})"},
        {"the first one",
         "{}",
         {BankItemBuyOperation({}, 5)},
         R"({"user":{"bank":{"b_weight":5,"b_weight_sum":5,"pay_count":1}}})"},
        {"packs for adverts",
         "{}",
         {BuyBankItemPackWithAdOperation(1), BuyBankItemPackWithAdOperation(2)},
         Has(R"("1":1020)")},
        {"its purpose is kept",
         "{}",
         {coins, other, GetMetaPaymentOperation("coins")},
         R"({"meta_payments":{"coins":{"meta":{"bank_id":1}}}})",
         R"({"data":{"bank_id":1}})"},
        {"until it has ended",
         "{}",
         {coins, DeleteMetaPaymentOperation("coins"), GetMetaPaymentOperation("coins")},
         "same",
         R"({"data":null})"},
        {"or for good, though it was reported as not paid",
         "{}",
         {coins, DeleteMetaPaymentOperation("coins", true), other, GetMetaPaymentOperation("coins")},
         R"({"user":{"sett":{"refused_purchases":{"coins":{"bank_id":1}}}}})",
         R"({"data":null})"},
        {"as former builds have saved it",
         R"({"meta_payments":{"coins":{"meta":{"bank_id":1,"earlier":[{"bank_id":2},{"bank_id":3}]}}}})",
         {DeleteMetaPaymentOperation("coins")},
         R"({"meta_payments":{"coins":{"meta":{"bank_id":3,"earlier":null},"earlier":[{"bank_id":2}]}}})"},
        {"nor do those count that were over there",
         R"({"meta_payments":{"coins":{"meta":{"bank_id":1,"over":true},"earlier":[{"bank_id":2},{"over":true}]},
                              "other":{"meta":{"bank_id":2,"over":true}}}})",
         {GetMetaPaymentOperation("other"), GetMetaPaymentOperation("coins")},
         R"({"meta_payments":{"coins":{"meta":{"bank_id":2}},"other":{"meta":null}}})",
         R"({"data":{"bank_id":2}})"},
        {"and may close an offer",
         "{}",
         {other, coins, GetClosingOfferMetaPaymentOperation(7)},
         "same",
         R"({"products":["coins"]})"},
    });
}

TEST_F(LocalItems, GiftsAreGivenOnce) {
    // The two settings are strings that themselves contain JSON. Building the object with Json and
    // printing it escapes the quotes inside them, which would be hard to read and easy to get
    // wrong by hand.
    const auto lists = [](const char* collect, const char* last) {
        return R"({"user":{"sett":)" +
               Json(Json::Map{{"return_collect", collect}, {"return_last", last}}).Print() + "}}";
    };
    // Two entries are in the past at 100000 and one is still to come. Their rewards differ, 7 and
    // 1, so the sum shows which of them was paid.
    const char* due =
        R"([{"tm":50,"reward":[{"id":1,"cnt":7}]},{"tm":9,"reward":[{"id":1,"cnt":1}]},{"tm":999999}])";
    const UpdateReturnRewardOperation comeBack;
    // Coming back pays the entry with tm 50 alone, 7 and not 8, and then the newer list replaces
    // the one to collect from. Repeating the call must not pay again, whether the lists are equal
    // or there is no newer one. A gift from the server is recognised by its id, so sending id 7
    // twice pays once. The GiftId of the device is a different number: it may be equal to the
    // drop's id without the gift being taken for a repeated one.
    Check({
        {"a chest",
         R"({"user":{"mrthn":{"user_reward":[{"id":1,"cnt":5}]}}})",
         {MarathonGetRewardOperation(), MarathonGetRewardOperation()},
         R"({"user":{"items":{"1":5},"mrthn":{"user_reward":null,"last_tm":100000}}})"},
        {"coming back",
         lists(due, R"([{"tm":999999}])"),
         {comeBack},
         R"({"user":{"sett":{"return_collect":"[{\"tm\":999999}]"}}})",
         R"({"rewardAdded":[{"id":1,"cnt":7}]})"},
        {"not again from the same list", lists(due, due), {comeBack, comeBack, comeBack}, Has(R"("1":7)")},
        {"nor without a newer one", lists(due, ""), {comeBack, comeBack}, Has(R"("1":7)")},
        {"no lists", "{}", {comeBack}, "{}", R"({"c_items":null})"},
        {"an advert gives another card",
         "{}",
         {Ask<AdShowOperation>(R"({"reward":[{"id":201,"cnt":2},{"id":1,"cnt":100}]})")},
         Has(R"("1":100,"201":null,"202":1)"),
         R"({"added_cards":[{"id":202,"cnt":1}]})"},
        {"the server's gift",
         "{}",
         {Ask<AddServerDropOperation>(R"({"drop":{"action":"a","drop":[{"id":1,"cnt":3}]}})")},
         Has(R"("1":3)"),
         R"({"drop":[{"action":"a"}]})"},
        {"a gift that is sent again",
         "{}",
         {Ask<AddServerDropOperation>(R"({"drop":{"id":"7","drop":[{"id":1,"cnt":3}]}})"),
          Ask<AddServerDropOperation>(R"({"drop":{"id":"7","drop":[{"id":1,"cnt":3}]}})")},
         Has(R"("1":3)"),
         R"({"drop":null})"},
        {"one that the device happens to give the server's number",
         "{}",
         {AddServerDropOperation({.Drop = {.Items = {ItemCount(1, 3)}, .Id = "7"}, .GiftId = "7"})},
         Has(R"("1":3)")},
        {"joining a team", "{}", {CommunityJoinRewardOperation()}, Has(R"("1":70)")},
    });
}

TEST_F(LocalItems, Collections) {
    // Craft 0 of item 13 needs five of item 22 and makes one of item 24. Item 25 can stand in for
    // pieces that are missing.
    const CollectionCraftOperation craft(13, 0);
    const CardCollectionGetRewardOperation reward(1);
    // The drop that waits under serv for player 7. An exchanged item is first promised there and
    // not put among the items, which is why 22 is expected as null in the profile.
    const auto promised = [](const std::string& id) {
        return R"({"serv":{"7":{"drop":[{"add":true,"hide":true,"drop":[{"cnt":1,"id":)" + id + "}]}]}}}";
    };
    // The craft spends the real pieces first: 3 of item 22 and 2 of the 4 jokers make the five.
    // With one joker there are four, and nothing is taken. Using item 24 normally gives 60 seconds
    // of item 26; the doubler in item 28, whose end equals the clock, still counts and makes it
    // 120. A wild card stays in hand when the card is already owned. A second claim of the set is
    // an error and leaves the 300 coins as they were.
    Check({
        {"jokers stand in", Has(R"("22":3,"25":4)"), {craft}, "{}", Has(R"("22":0,"25":2,"24":1)")},
        {"too few", Has(R"("22":3,"25":1)"), {craft}, "same", R"({"error":"Not enough item 22"})"},
        {"unknown", "{}", {CollectionUseOperation(13, 1)}, "same", R"({"error":"Unknown craft 13 : 1"})"},
        {"used under a doubler",
         Has(R"("24":1,"28":100000)"),
         {CollectionUseOperation(13, 0)},
         Has(R"("24":0,"26":100120)")},
        {"changed", Has(R"("21":1)"), {LocalCollectionChangeOperation(21, nullptr)}, Has(R"("21":0,"20":1)")},
        {"taken",
         Has(R"("20":1)"),
         {LocalCollectionExchangeVirtual(20, nullptr)},
         Has(R"("20":0,"22":null)"),
         promised("22")},
        {"another for an advert",
         Has(R"("20":1)"),
         {Ask<LocalCollectionExchangeVirtual>(R"({"item_id":20,"adp_id":2})")},
         "{}",
         promised("23")},
        {"a wild card", Has(R"("16":1)"), {CardCollectionChangeOperation(202)}, Has(R"("16":0,"202":1)")},
        {"isn't wasted",
         Has(R"("16":1,"202":1)"),
         {CardCollectionChangeOperation(202)},
         "same",
         R"({"error":"Already has item 202"})"},
        {"a set pays once",
         "{}",
         {reward, reward},
         R"({"user":{"items":{"1":300},"card_col":{"op":{"1":true}}}})",
         R"({"error":"Card collection 1 already oppened"})"},
    });
}

TEST_F(LocalItems, APieceIsChangedIntoOneOfWhichThereAreTooFew) {
    LoadPackaged();
    // Both ends of the draw have to lead to the same booster, 52. The result must therefore follow
    // from what the player holds, with item 56 at 2 while 55 and 57 are at 3, and not from chance.
    for (const double share : {0., 0.99}) {
        DrawAlways(share);
        Check({{"three make a booster",
                Has(R"("50":1,"55":3,"56":2,"57":3)"),
                {LocalCollectionChangeOperation(50, nullptr)},
                Has(R"("50":0,"52":1)")}});
    }
}

TEST_F(LocalItems, TheWheel) {
    // Sector 0 for 60 of item 1, without an advert.
    const WheelSpinOperation spin(0, ItemCount(1, 60), nullptr);
    // A token needs 10 steps of progress, and taking it sets the progress to 0 even from 20, so
    // the surplus is not carried over. The step goes on from 7 to 8 until a refresh sets it to 0.
    // Sector 0 gives 1 of item 10, or 5 to a player whose bank has a b_weight. The adp_id replaces
    // the price: in that row there are no coins and the spin still succeeds.
    Check({
        {"too early",
         R"({"user":{"sett":{"l_wheel_prog":9}}})",
         {WheelGetTokenOperation()},
         "same",
         R"({"error":"Wrong count. Need = 10, has = 9"})"},
        {"the last step goes on",
         R"({"user":{"sett":{"l_wheel_prog":20,"l_wheel_prog_step":7}}})",
         {WheelGetTokenOperation()},
         "{}",
         R"({"user":{"items":{"14":1},"sett":{"l_wheel_prog":0,"l_wheel_prog_step":8}}})"},
        {"until it is reset",
         R"({"user":{"sett":{"l_wheel_prog_step":7}}})",
         {WheelRefreshDataOperation()},
         R"({"user":{"sett":{"l_wheel_prog_step":0}}})"},
        {"a spin", Has(R"("1":60)"), {spin}, Has(R"("1":0,"10":1)")},
        {"a payer's, for an advert",
         R"({"user":{"bank":{"b_weight":5}}})",
         {Ask<WheelSpinOperation>(R"({"adp_id":1,"price":{"id":1,"cnt":60}})")},
         Has(R"("10":5)")},
        {"unpaid", "{}", {spin}, "same", R"({"error":"Not enough item 1"})"},
        {"for nothing", "{}", {Ask<WheelSpinOperation>()}, "same", R"({"error":"Advert wasn't watched"})"},
        {"off the wheel",
         "{}",
         {Ask<WheelSpinOperation>(R"({"sector":1})")},
         "same",
         R"({"error":"Wheel sector out of range 1"})"},
    });
}

TEST_F(LocalItems, WhatIsSaidOfThePlayerIsStored) {
    const auto profile = Ask<LocalSaveServerProfileOperation>;
    const std::string old = R"({"user":{"items":{"1":5}},"global":{"schedule":[]}})";
    // A whole profile replaces the user's part, so the 5 coins are gone, and it drops the shared
    // events too unless Sync says that both sides agree. A dif of 3 is stored as dif_local 2 and
    // beats the dif_local 0 that was sent along, while the state "fan", which the message lacks,
    // stays. After the team id has become 0, a later message without an id can't bring team data
    // back. Statistics are replaced as a whole, so cllsuse_3 goes, but the names Ann and Lee are
    // left alone.
    Check({
        {"a whole profile",
         old,
         {profile(R"({"ServerUser":{"level_data":{"level_id":9}}})")},
         R"({"global":null,"user":{"level_data":{"level_id":9},"items":{"1":null}}})",
         R"({"sync":false})"},
        {"in step, the events stay",
         old,
         {profile(R"({"ServerUser":{"level_data":{"level_id":9}},"Sync":true})")},
         R"({"global":{"schedule":[]}})"},
        {"none", old, {profile("{}")}, "same", R"({"error":"No profile to save"})"},
        {"the server's difficulty wins",
         R"({"user":{"user_state":{"state":"fan"}}})",
         {Ask<LocalSaveServerUserStateOperation>(R"({"State":{"dif":3,"dif_local":0}})")},
         R"({"user":{"user_state":{"state":"fan","dif_local":2}}})"},
        {"leaving a team",
         R"({"user":{"cmmnt":{"id":4}}})",
         {Ask<LocalSaveServerUserCommunityOperation>(R"({"UserCommunity":{"id":0}})"),
          Ask<LocalSaveServerUserCommunityOperation>(R"({"UserCommunity":{"tm":5}})")},
         R"({"user":{"cmmnt":{"id":0,"tm":null}}})"},
        {"name, face and statistics",
         R"({"user":{"info":{"ln":"Lee","cllsuse_3":1}}})",
         {UserNameOperation({.FirstName = "Ann"}),
          Ask<SaveUserInfoStatsOperation>(R"({"Info":{"fn":"X","cllsuse_2":4}})"),
          SaveAvatarOperation(101, 0)},
         "{}",
         R"({"user":{"info":{"fn":"Ann","ln":"Lee","cllsuse_2":4,"cllsuse_3":null,"avatar_id":101,"frame_id":0}}})"},
    });
}

TEST_F(LocalItems, ADropThatContainsItselfIsRefused) {
    // The loop is closed in two ways: the drop names itself, or it names the box, item 12, that
    // opens into it. Without the refusal, opening would not come to an end.
    for (const char* content : {"drops:1", "items:12"}) {
        StaticData::Find(&StaticData::Drops, 1)->DropItems = {DropItem(content, 1, 100)};
        Check({{content, "{}", {Give(12, 1)}, "same", R"({"rejected":"A drop contains itself"})"}});
    }
}

// 2000000000 still fits into an int, and each box holds a single coin. The refusal must thus come
// from the number of boxes to open, before any of them is paid out.
TEST_F(LocalItems, MoreBoxesThanCouldEverBeOpenedAreRefused) {
    StaticData::Find(&StaticData::Drops, 1)->DropItems = {DropItem("items:1", 1, 100)};
    Check({{"boxes",
            "{}",
            {Give(12, 2'000'000'000)},
            "same",
            R"({"rejected":"A reward holds too many boxes"})"}});
}
