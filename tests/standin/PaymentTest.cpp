/*
 * Has several players ask for the same purchase and checks who is given it. The tests create
 * accounts directly on the server, sign a receipt with the simulated store's signature and send it
 * as one account or another. An empty string from `Check` means that the asker gets the goods, and
 * other text says why not. Moving the simulated clock stands for players who stay away, so the
 * order of clock steps and requests decides the results.
 */
#include "StandInTest.h"
#include "engine/device/SimulatedStore.h"
#include "engine/time/Clock.h"
#include "foundation/Format.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/PaymentOperations.h"
#include "net/query/SignedRequest.h"

namespace {
constexpr std::int64_t Day = 24 * 3600;

class PaymentTest : public StandInTest {
protected:
    // `members` is a bare list of JSON members without braces. All accounts share one counter, so
    // no request carries the `seq` of an earlier one, and all of them speak as the device "this".
    Json Act(const StandInAccount& account, const std::string& members) {
        const std::string json = Format(R"({"uid":"{}","auth_key":"{}","muid":"this","seq":{},{}})",
                                        account.Uid, account.AuthKey, ++_sequence, members);
        return Json::Parse(server->Handle("/api.php", SignedRequest::Signature(json) + json).bytes);
    }
    /// "", or why this player doesn't get the goods.
    std::string Check(const StandInAccount& account, const Json& purchase) {
        // The signature is made over this very text, so "data" has to carry the same string;
        // printing it as Json adds the quotes and escapes that a string member needs.
        const std::string text = purchase.Print();
        const Json answer = Act(account, Format(R"("action":"check_payment","pos":1,"data":{},"sign":"{}")",
                                                Json(text).Print(), SimulatedStore::Signature(text)));
        return answer["was_pay"].Flag() ? "was paid" : answer["error"].Text();
    }
    // The order id comes from the counter of `Act`, so no two purchases of a test share one. The
    // payload is JSON text inside the JSON, and the time is that of the call, so a purchase ages
    // as the clock is moved.
    Json Purchase(const std::string& buyer) {
        return Json::Map{{"orderId", std::to_string(++_sequence)},
                         {"productId", "kx_1"},
                         {"time", Clock::Utc()},
                         {"payload", Json(Json::Map{{"uid", buyer}}).Print()}};
    }

private:
    int _sequence = 0;
};
} // namespace

TEST_F(PaymentTest, TheGoodsAreTheBuyersUnlessNobodyCanComeBackForThem) {
    const struct {
        const char* buyer;
        bool isGone = false, hasSignIn = false, hasPlayedHere = false, isDeclined = false;
        int daysUnseen = 0;
        bool isAskerNewer = false;
        bool isForAsker = false;
    } rows[] = {
        {.buyer = "a guest on another device"},
        {.buyer = "a guest of this very device", .hasPlayedHere = true, .isForAsker = true},
        {.buyer = "a guest whose game isn't wanted back", .isDeclined = true, .isForAsker = true},
        {.buyer = "a guest who has just paid", .isAskerNewer = true},
        {.buyer = "a guest with a phone in a drawer", .daysUnseen = 8},
        {.buyer = "a guest with a new phone", .daysUnseen = 8, .isAskerNewer = true, .isForAsker = true},
        {.buyer = "a player with a sign-in",
         .hasSignIn = true,
         .hasPlayedHere = true,
         .isDeclined = true,
         .daysUnseen = 8,
         .isAskerNewer = true},
        {.buyer = "a deleted player", .isGone = true, .hasSignIn = true, .isForAsker = true},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.buyer);
        StandInAccount& buyer = server->Accounts.Create();
        buyer.HasSignIn = row.hasSignIn;
        const Json purchase = Purchase(buyer.Uid);
        if (row.hasPlayedHere) Act(buyer, R"("action":"server","clean_seq":true)");
        // The extra minute lets the asker register after the purchase even in rows with no days
        // unseen.
        Clock::Simulate(Clock::Utc() + row.daysUnseen * Day + 60);
        StandInAccount& asker = server->Accounts.Create();
        // With 8 days unseen this puts the registration about 22 days before the purchase (8 -
        // 30). The two guests unseen for 8 days differ in nothing else.
        if (!row.isAskerNewer) asker.RegisterTime -= 30 * Day;
        server->Accounts.Link("advert", "this", row.isDeclined ? buyer.Uid : asker.Uid);
        Act(asker, R"("action":"fllogs2","logs":[{"req":{"action":"uname","advert_id":"this"}}])");
        if (row.isGone) server->Accounts.Delete(buyer);
        EXPECT_EQ(Check(asker, purchase), row.isForAsker ? "" : CheckPaymentOperation::OfAnother);
    }
}

TEST_F(PaymentTest, ADeviceThatIsKnownAgainIsNoSignIn) {
    Connect();
    for (const char* network : {"advert", "fb"}) {
        // The second round is the one that matters: it looks after the "advert" link and before
        // the "fb" one.
        EXPECT_FALSE(Account().HasSignIn);
        Ask(LinkToSNOperation(Game::User->Uid(), "token of " + std::string(network), network));
    }
    EXPECT_TRUE(Account().HasSignIn);
}

TEST_F(PaymentTest, APurchaseThatNamesNobodyGoesToWhoeverAsksFirst) {
    StandInAccount& first = server->Accounts.Create();
    const StandInAccount& second = server->Accounts.Create();
    const StandInAccount& third = server->Accounts.Create();
    const Json purchase = Purchase("-1"); // the device had no account yet
    Game::Static = nullptr;               // and loads the game anew
    Game::Settings = nullptr;
    EXPECT_EQ(Check(first, purchase), "");
    EXPECT_EQ(Check(first, purchase), "") << "the answer was lost";
    EXPECT_EQ(Check(second, purchase), CheckPaymentOperation::OfAnother);
    Clock::Simulate(Clock::Utc() + 8 * Day);
    EXPECT_EQ(Check(second, purchase), "") << "the first doesn't come for it";
    EXPECT_EQ(Check(first, purchase), CheckPaymentOperation::OfAnother);
    server->Accounts.Delete(*server->Accounts.Find(second.Uid));
    EXPECT_EQ(Check(first, purchase), "") << "nothing was credited there";

    // Until now the order was handed out but never credited, so it could pass from one player to
    // the next. An order id in the saved settings ends that.
    first.Profile.Make().Settings["credited_transactions"] = Json::List{purchase["orderId"]};
    EXPECT_EQ(Check(first, purchase), "was paid");
    EXPECT_EQ(Check(third, purchase), CheckPaymentOperation::OfAnother);
    Clock::Simulate(Clock::Utc() + 8 * Day);
    EXPECT_EQ(Check(third, purchase), "was paid") << "and is sold again";
}
