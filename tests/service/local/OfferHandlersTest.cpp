/*
 * Tests how the local server merges offers sent to it with those in the profile, and what buying,
 * opening or collecting from them gives. Nearly all of it is in tables for Check: a name, the
 * profile before, the operations, the profile after, and the last answer where it matters. The
 * clock stands at 100000, so a tm of 200000 is still running and one of 100000 has ended. A null
 * in an expected text marks a field that must have no value.
 */
#include "net/operations/OfferOperations.h"
#include "service/local/LocalTest.h"

namespace {
class LocalOffers : public LocalTest {
protected:
    /// Offer 1, and items, for a profile or an answer.
    static std::string Offer(const std::string& offer, const std::string& items = "") {
        // Offer("{}", R"("1":5)") gives {"user":{"server":{"actions":{"1":{}}},"items":{"1":5}}}.
        // Without items that key is left out, so nothing is claimed about them.
        return R"({"user":{"server":{"actions":{"1":)" + offer + "}}" +
               (items.empty() ? "" : R"(,"items":{)" + items + "}") + "}}";
    }
    // The number 1 matches the key that Offer writes, so the update meets the stored offer.
    static Operation Update(std::string_view offer) { return OfferUpdateOperation(1, Json::Parse(offer)); }
};
} // namespace

// The type decides what survives an update. For "bp" an equal stm keeps old fields such as sale
// but drops buy_limit, while a new stm drops them and sets reset. "fa" keeps pos2 even with a new
// stm, and "noads" keeps its old stm and count. "bt" has no rule, so its old pos goes. A ladder
// keeps its position but takes each step whole from the update, and a new ladder starts at 0
// whatever was sent.
TEST_F(LocalOffers, AreMergedByTheirKind) {
    // Stored in cycle 1 for the first three cases, which send the same cycle, a new one and an
    // ended one.
    const std::string pack = Offer(R"({"type":"bp","stm":1,"tm":200000,"sale":"50%","pos":3,"buy_limit":2})");
    // Progress beats the update for "collect": c stays 9 though 0 is sent, and step 1 stays taken
    // with its need raised to 6. The pay field marks the step that is open. With pay_count 3 and
    // needs for 1, 2 and 5 it becomes 2, the greatest that 3 reaches. In the last case offers 1
    // and 3 are unusable, and 2 must arrive all the same.
    Check({
        {"the same cycle",
         pack,
         {Update(R"({"type":"bp","stm":1,"tm":300000,"pos":4})")},
         Offer(R"({"tm":300000,"sale":"50%","pos":4,"buy_limit":null,"reset":null})")},
        {"a new one",
         pack,
         {Update(R"({"type":"bp","stm":2,"tm":300000})")},
         Offer(R"({"sale":null,"reset":true})")},
        {"ended: told, and gone",
         pack,
         {Update(R"({"type":"bp","tm":100000})")},
         Offer("null"),
         Offer(R"({"tm":100000})")},
        {"no rule",
         Offer(R"({"type":"bt","pos":1})"),
         {Update(R"({"type":"bt","tm":200000,"x":1})")},
         Offer(R"({"pos":null,"x":1})")},
        {"first aid knows no cycles",
         Offer(R"({"type":"fa","stm":1,"pos2":5})"),
         {Update(R"({"type":"fa","stm":2,"tm":200000})")},
         Offer(R"({"stm":2,"pos2":5,"reset":null})")},
        {"a starter kit loses only its limit",
         Offer(R"({"type":"sp","pos":3,"sale":"50%","buy_limit":1})"),
         {Update(R"({"type":"sp","tm":200000,"pos":4})")},
         Offer(R"({"pos":4,"sale":"50%","buy_limit":null})")},
        {"levels without adverts stay counted",
         Offer(R"({"type":"noads","stm":1,"lvl_cnt":2,"end_levels":3})"),
         {Update(R"({"type":"noads","stm":2,"tm":200000,"end_levels":5})")},
         Offer(R"({"stm":1,"lvl_cnt":2,"end_levels":5,"tm":200000})")},
        {"a money box keeps its coins",
         Offer(R"({"type":"pb2","item":1,"cnt":90,"th":{"cnt":100}})"),
         {Update(R"({"type":"pb2","tm":200000,"th":{"cnt":300}})")},
         Offer(R"({"item":1,"cnt":90,"th":{"cnt":300}})")},
        {"a prize for invitations stays taken",
         Offer(R"({"type":"frnd","rits":[],"prg":1})"),
         {Update(R"({"type":"frnd","tm":200000,"new_friends":["8"]})")},
         Offer(R"({"rits":[],"prg":1,"new_friends":["8"]})")},
        {"a team's offer is replaced whole",
         Offer(R"({"type":"to","bank":{"1":{"pos":3}}})"),
         {Update(R"({"type":"to","tm":200000,"bank":{"2":{"pos":4}}})")},
         Offer(R"({"bank":{"1":null,"2":{"pos":4}}})")},
        {"a new ladder",
         "{}",
         {Update(R"({"type":"ladder","tm":200000,"availible_item_id":3})")},
         Offer(R"({"availible_item_id":0})")},
        {"a longer one",
         Offer(R"({"type":"ladder","tm":200000,"availible_item_id":1,"th":{"1":{"pos":1}}})"),
         {Update(R"({"type":"ladder","tm":200000,"th":{"1":{"drop":2},"2":{"pos":3}}})")},
         Offer(R"({"availible_item_id":1,"th":{"1":{"pos":null,"drop":2},"2":{"pos":3}}})")},
        {"what was collected stays",
         Offer(R"({"type":"collect","c":9,"thrs":{"1":{"need":5,"t":true,"pay":0}}})"),
         {Update(R"({"type":"collect","tm":200000,"c":0,"thrs":{"1":{"need":6},"2":{"need":7}}})")},
         Offer(R"({"c":9,"thrs":{"1":{"need":6,"t":true},"2":{"need":7,"pay":0}}})")},
        {"a payer collects more",
         R"({"user":{"bank":{"pay_count":3}}})",
         {Ask<OfferMultiUpdateOperation>(
             R"({"offers":{"1":{"type":"collect","tm":200000,"thrs":{"1":{"needs":{"1":1,"2":2,"5":5}},"2":{}}}}})")},
         Offer(R"({"thrs":{"1":{"pay":2},"2":{"pay":null}}})")},
        {"a broken one keeps none of the others away",
         "{}",
         {Ask<OfferMultiUpdateOperation>(
             R"({"offers":{"1":null,"3":{"type":"sp","tm":200000,"items":"x"},"2":{"type":"fa","tm":200000,"pos":3}}})")},
         R"({"user":{"server":{"actions":{"1":null,"2":{"pos":3}}}}})"},
    });
}

TEST_F(LocalOffers, GiveTheirGoods) {
    // Holds 90 of at most 100: progress of 30 stops at 100 and sets show. Opening it pays the 90,
    // empties it and ends it now, unless the request names a reward of 100, which is then paid
    // instead.
    const std::string box = Offer(R"({"tm":200000,"item":1,"cnt":90,"th":{"cnt":100}})");
    // Beginning pays 5 of item 1 and opens step 1; taking that step pays 1 of item 10 and opens
    // step 2. A second beginning is refused, whereas a second take is answered without a refusal
    // but pays nothing.
    const std::string collect =
        Offer(R"({"init_reward":{"id":1,"cnt":5},"thrs":{"1":{"reward":[{"id":10,"cnt":1}]},"2":{}}})");
    // The three calls below pay each list once in total, 5 of item 1 and 1 of item 10, and leave
    // rits empty.
    const std::string friends = Offer(R"({"rits":[{"id":1,"cnt":5}],"fits":[{"id":10,"cnt":1}]})");
    // Names no goods, so the offer's own are given: two purchases make 10 of item 1, and buy_limit
    // stops at 0. Where a request does name goods, those are given in place of the offer's.
    const ChiefPackBuyOperation buy(1, {});
    const CollectOfferRewardOperation take(1, 1, 0, 0);
    // Goods that are promised do not enter the items: they stand in the answer as a drop for
    // player "7", and c_items stays empty. An expected "rejected" with an empty text still demands
    // a refusal, as a missing field prints differently.
    Check({
        {"what is paid for is given beyond the limit",
         Offer(R"({"buy_limit":1,"items":[{"id":1,"cnt":5}]})"),
         {buy, buy},
         Offer(R"({"buy_limit":0})", R"("1":10)")},
        {"no such offer", "{}", {buy}, R"({"user":{"items":null}})", R"({"rejected":""})"},
        {"what was shown is given also when the offer sells something else by now",
         Offer(R"({"items":[{"id":1,"cnt":5}]})"),
         {ChiefPackBuyOperation(1, {{10, 2}})},
         Offer("{}", R"("10":2,"1":null)")},
        {"first aid keeps its other pack",
         Offer(R"({"items":[{"id":1,"cnt":5}],"pos2":8})"),
         {StarterKitBuyOperation(1, {{10, 2}})},
         Offer(R"({"pos2":8})", R"("10":2,"1":null)")},
        {"first aid of moves alone, which go to the level, brings nothing else",
         Offer(R"({"items":[{"id":1,"cnt":5}]})"),
         {StarterKitBuyOperation(1, std::vector<ItemCount>())},
         Offer("{}", R"("1":null)")},
        {"the party's pack",
         Offer(R"({"items":[{"id":12,"cnt":1}]})"),
         {CaribbeanOfferBuyOperation(1, {})},
         Offer("{}", R"("10":2)")},
        {"a ladder's step is promised",
         Offer(R"({"availible_item_id":1})"),
         {LadderOfferDropOperation(1, 2, {{12, 1}})},
         Offer(R"({"availible_item_id":2})"),
         R"({"c_items":null,"serv":{"7":{"drop":[{"add":true,"drop":[{"id":10}]}]}}})"},
        {"and so is a team mate's gift",
         "{}",
         {LocalOfferTeamCmmntRewardOperation("8", 1, 10)},
         R"({"user":{"items":null}})",
         R"({"serv":{"7":{"drop":[{"add":true,"hide":true,"drop":[{"id":10,"cnt":1}]}]}}})"},
        {"a money box fills", box, {MoneyBoxProgressOperation(1, 30)}, Offer(R"({"cnt":100,"show":true})")},
        {"and is opened",
         box,
         {MoneyBoxProgressOperation(1)},
         Offer(R"({"cnt":0,"tm":100000})", R"("1":90)")},
        {"what was paid for is given also when it holds less by now",
         box,
         {MoneyBoxProgressOperation({.OfferId = 1, .Reward = {{1, 100}}})},
         Offer(R"({"cnt":0})", R"("1":100)")},
        {"collecting begins once",
         collect,
         {CollectOfferInitOperation(1), CollectOfferInitOperation(1)},
         Offer(R"({"init":true,"init_reward":null,"thrs":{"1":{"pay":0},"2":{"pay":null}}})", R"("1":5)"),
         R"({"rejected":""})"},
        {"a step pays once",
         collect,
         {take, take},
         Offer(R"({"thrs":{"1":{"t":true},"2":{"pay":0}}})", R"("10":1)")},
        {"invitations",
         friends,
         {FriendInviteGetPrizeOperation(1, "8"), FriendInviteGetPrizeOperation(1, ""),
          FriendInviteGetPrizeOperation(1, "")},
         Offer(R"({"rits":[],"prg":1})", R"("1":5,"10":1)")},
        {"a window was seen",
         "{}",
         {OfferWindowShowedOperation("sp", 4)},
         R"({"user":{"win":{"sp":{"Item1":4,"Item2":true}}}})"},
    });
}

// Begin leaves the offer unsaved, so finding it closed in the new provider shows that closing it
// also committed the profile.
TEST_F(LocalOffers, StayRefusedAfterARestart) {
    Begin(Offer(R"({"type":"bp"})"));
    Send(ActionCloseOperation(1, "bp"));
    server = Make<LocalServiceProvider>();
    EXPECT_TRUE(Holds(Profile(), Offer(R"({"closed":1})")));
}
