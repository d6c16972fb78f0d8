/*
 * Compares the JSON of the game's requests with the exact text expected, including the order of
 * keys and the difference between a missing key, a null and a zero. OwnKeys() empties the common
 * envelope first, so the large table shows what each operation adds itself, while one test covers
 * the envelope in full. The remaining tests check how secrets are blanked in texts, which new
 * server address may be followed, which statistics events are sent and how numbers from the server
 * are limited.
 */
#include "WireTest.h"
#include "config/bank/ShopItem.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/time/Clock.h"
#include "net/IServiceProvider.h"
#include "net/ServerLogs.h"
#include "net/WithoutSecrets.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/AdOptions.h"
#include "net/operations/BankOperations.h"
#include "net/operations/ChatOperations.h"
#include "net/operations/CollectionOperations.h"
#include "net/operations/FriendOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/LogOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/PassOperations.h"
#include "net/operations/PaymentOperations.h"
#include "net/operations/TaskOperations.h"
#include "net/operations/TeamOperations.h"
#include "net/operations/TempleOperations.h"
#include "net/operations/UserOperations.h"
#include "net/operations/WheelOperations.h"
#include "net/query/ServerAddress.h"

namespace {
using RequestsTest = WireTest;

/// As it is written, without the envelope.
std::string OwnKeys(const Operation& operation) {
    // Not each operation has an envelope. Where there is one, it can be written to even through a
    // const operation, so the operation passed in is changed by this call.
    if (BaseApiRequest* envelope = operation.Envelope()) *envelope = {};
    return operation.RequestJson();
}

// The text must contain VERSION: otherwise find() returns npos and replace() throws
// std::out_of_range.
std::string WithVersion(std::string text) {
    return text.replace(text.find("VERSION"), 7, Device::About().version);
}

// Takes the place of the service provider and records what is sent. Its answers stay pending, so
// nothing that waits for one goes on.
struct Statistics : IServiceProvider {
    std::vector<std::string> events;
    Answer Send(const Operation& operation, bool) override {
        events.push_back(OwnKeys(operation));
        return Answer::Pending();
    }
};
} // namespace

TEST_F(RequestsTest, TheEnvelopeFollowsTheOwnKeys) {
    Clock::HoldUtc(1700000000);
    // Nine seconds ahead of the device's clock, so that tm and srv_tm can't be mixed up unnoticed.
    GameTime::UpdateFromServer(1700000009);
    // Zero is a valid key here and is written as "ssk":0, not left out.
    Game::SessionKey = 0;
    Game::ServerLogs = Make<ServerLogs>();
    ServerLogs::OnWindowOpen("BankWindow", {});

    const PaymentOperation payment(
        {.Position = 4, .Sign = "s", .Data = "d", .TransactionId = "t1", .ProductInfo = "{}"});
    const AdOptions advert{.Adp_id = 3, .Stm = 44, .AdvertParams = Json::Map{{"n", 1}}};
    payment.Envelope()->UpdateByAdOptions(&advert);
    payment.Envelope()->Sequence = 12;
    payment.Envelope()->PrepareToSend();
    EXPECT_EQ(
        payment.RequestJson(),
        WithVersion(
            R"({"pos":4,"sign":"s","data":"d","transaction_id":"t1","tp":1,"adp_id":3,"stm":44,"ssk":0,)"
            R"("ad_params":{"n":1},"product_info":"{}","seq":12,"uid":"77","muid":"m5",)"
            R"("auth_key":"account-secret","action":"payment","sn":"and_ru","tm":1700000000,)"
            R"("srv_tm":1700000009,"ver":"VERSION","win":"BankWindow"})"));
    EXPECT_EQ(payment.ToString(), "[PaymentOperation] [12] [payment]");

    // Inside a batch an operation leaves out uid, auth_key, sn and ver; the account's key stands
    // once, on the batch around it.
    const Json batch = Json::Parse(MultiRequestOperation({OnlineOperation()}).RequestJson());
    EXPECT_EQ(batch["requests"].Print(),
              R"([{"ssk":0,"muid":"m5","action":"online","tm":1700000000,"srv_tm":1700000009}])");
    EXPECT_EQ(batch["auth_key"].Text(), "account-secret");
}

TEST_F(RequestsTest, OwnKeysAreWrittenAsTheServerReadsThem) {
    const std::vector<ItemCount> coins{{1, 50}};
    // Each operation is stored by value as a plain Operation and must still write its own keys
    // after that conversion. Zeros are treated case by case: CupInitOperation(0) keeps "id":0,
    // while RaceStartOperation(0, "sky") drops its zero. An unset value may be missing, as with
    // the count of ItemBuyOperation, or be written as null, as with the frame of
    // UserNameOperation.
    const std::pair<Operation, std::string> cases[] = {
        {LevelStartOperation(7, 2, LevelCurveDifficulty::MEDIUM, {11}, true),
         R"({"lvl":7,"mouse":2,"curve_dif_local":0,"curve_dif_server":2,"boosts":[11],"compl":true})"},
        {LevelEndOperation({.Hash = "h",
                            .Level = 7,
                            .Result = 1,
                            .Multiplier = 1,
                            .MouseBonusStart = 0,
                            .TryAgain = {{.BoughtMoves = 5}},
                            .ChipsCollected = {{2, 30}}}),
         R"({"chs":"h","lvl_ver":0,"lvl":7,"rs":1,"money":0,"additionalReward":[],"collectedForOffer":{},"x":0,)"
         R"("diff":0,"bonus":false,"goals":[],"shcnt":0,"moves":0,"multy":1,"mb_start":0,)"
         R"("try_again":[{"bought_moves":5}],"m_left":0,"in_boost":[],"lv_boost":[],"m_buy":0,"ch_left":{"2":30}})"},
        {ItemBuyOperation({.ShopItemId = 3}), R"({"id":3})"},
        {ItemBuyOperation({.ShopItemId = 3, .Count = 0, .AsDrop = true}),
         R"({"id":3,"count":0,"drop":true})"},
        {AdShowOperation(5, 2, {}, true, {}), R"({"adPoint":5,"adPointChild":2,"needInfo":true})"},
        {UserNameOperation({.AvatarId = 4}), R"({"avatar_id":4,"frame_id":null})"},
        {SaveAvatarOperation(4, 0), R"({"a":4})"},
        {DeleteProfileOperation("delete", ""), R"({"confirm":"delete"})"},
        {LadderOfferDropOperation(9, 2, coins), R"({"id":9,"items":[{"id":1,"cnt":50}],"th_id":2})"},
        {CollectOfferRewardOperation(9, 2, 0, 40), R"({"id":9,"t":2,"cnt":40})"},
        {MoneyBoxProgressOperation(9), R"({"aid":9})"},
        {ChiefPackBuyOperation(9, coins), R"({"aid":9,"cnt":[{"id":1,"cnt":50}]})"},
        {CheckPaymentOperation({.Position = 4, .Data = "d"}),
         R"({"pos":4,"sign":null,"data":"d","transaction_id":null,"product_info":null})"},
        {CheckPaymentHuaweiOperation({.Position = 4, .OrderId = "o", .PurchaseToken = "t", .ProductId = "p"}),
         R"({"pos":4,"orderId":"o","purchase_token":"t","productId":"p"})"},
        {RaceStartOperation(0, "sky"), R"({"type":"sky"})"},
        {CupInitOperation(0), R"({"id":0})"},
        {EventRewardOperation::OfTeamChest("chest", {}, true), R"({"type":"chest","place":true})"},
        {EventRewardOperation::OfTeamBattle("battle", {}, true), R"({"type":"battle","team":true})"},
        {TempleOpenBlockOperation("dig", 2, 0, 3), R"({"type":"dig","field_id":2,"y":3})"},
        {PassRewardOperation("cafe", 0, false, {}), R"({"type":"cafe","t":0,"prm":false,"rwrd":[]})"},
        {CommunityInitOperation(CommunitySettings{"Pies", "", 2, 5, 3, "en"}),
         R"({"name":"Pies","desc":"","type":2,"level":5,"img":3,"lang":"en"})"},
        {CommunityUpdateOperation(8, {"Pies", "", 2, 5, 3, "en"}),
         R"({"id":8,"name":"Pies","desc":"","type":2,"level":5,"img":3,"lang":"en","prt":0})"},
        {CommunityRequestAnswerOperation(2, "9"), R"({"r":2,"ruid":"9"})"},
        {CommunityRequestItemsGetOperation(-5), "{}"},
        {GetSnUidsOperation(std::vector<std::string>{"a"}), R"({"fuids":["a"],"fsocnet":"and_ru"})"},
        {GetRatingOperation(true, false, 1, 50), R"({"type":"cmmnt","global":false,"from":1,"to":50})"},
        {LocalSaveServerProfileOperation(nullptr, nullptr, true),
         R"({"ServerUser":null,"ServerGlobal":null,"Sync":true})"},
        {SendUserProfileToServerOperation(ServerUser(), nullptr), R"({"serv_user":{}})"},
        {CollectionUseOperation(2, 0), R"({"CollectionID":2,"CraftItemIndex":0})"},
        {WheelSpinOperation(3, {}, nullptr), R"({"sector":3,"price":null})"},
        {GashaponWinOperation({}, false), R"({"itemsWon":[]})"},
        {QuestFinishOperation(12, 1), R"({"q":12,"l":1})"},
        {GetProfileOperation("vk", "m5", ""),
         WithVersion(R"({"sn":"vk","muid":"m5","mauth_key":null,"ver":"VERSION"})")},
        {GetSNUserInfoOperation("token", "fb"),
         R"({"auth_token":"token","sn":"and_ru","auth_sn":"fb","info":1,"uid":"77","auth_key":"account-secret",)"
         R"("muid":"m5","mauth_key":"install-secret"})"},
        {UpdateLinkOperation(false),
         R"({"uid":"77","auth_key":"account-secret","muid":"m5","mauth_key":"install-secret","sn":"and_ru"})"},
    };
    for (const auto& [operation, json] : cases)
        EXPECT_EQ(OwnKeys(operation), json) << operation.GetKind().Name;

    // A density of zero must give a plain number and not infinity or NaN.
    Screen::SetDensity(0);
    EXPECT_EQ(UserInfoOperation().RequestObject().DeviceInfo.Get("DiagonalSize"), "0.00");
}

TEST_F(RequestsTest, AStoredLevelEndGoesAsItWasButForItsAction) {
    const std::string stored = LevelEndOperation({.Level = 7, .TimeStart = 5}).RequestJson();
    // Set between storing and sending again. The stored text has to keep its own session data, so
    // this 99 must not appear in it.
    Game::SessionKey = 99;
    Json again = Json::Parse(
        LevelEndOperation(ReadJson<LevelEndOperation::Request>(stored).SetAsRestart()).RequestJson());
    EXPECT_EQ(again["action"].Text(), "lvlend_rest");
    // Puts the old action back, so that comparing the whole text proves that nothing else has
    // changed.
    again.Set("action", "lvlend");
    EXPECT_EQ(again.Print(), stored);
}

TEST(Secrets, AreBlankedAtAnyDepthAndInBrokenTexts) {
    // A value is blanked up to its real end, past escaped quotes, and one that is cut off gets its
    // closing quote. "data" is blanked as a string but searched further as an object, and
    // "advert_id" is blanked as a string but kept as a number. A message is blanked when it holds
    // the command shown here, not when it is ordinary chat. The same words as array elements are
    // no keys and stay.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"uid":"7","auth_key":"k","a":{"mauth_key" : "q\"r"}})",
         R"({"uid":"7","auth_key":"***","a":{"mauth_key" : "***"}})"},
        {R"({"logs":[{"sign":"s","data":"{\"x\":1}"},{"data":{"fcm_token":"f"}}]})",
         R"({"logs":[{"sign":"***","data":"***"},{"data":{"fcm_token":"***"}}]})"},
        {R"(<p class="x>{"auth_token":"cut of)", R"(<p class="x>{"auth_token":"***")"},
        {R"([{"message":"/forcechangeuid 7 k"},{"message":"Hi"}])",
         R"([{"message":"***"},{"message":"Hi"}])"},
        {R"([{"advert_id":4},{"advert_id":"i"}])", R"([{"advert_id":4},{"advert_id":"***"}])"},
        {R"(["sign","data"])", R"(["sign","data"])"},
    };
    for (const auto& [text, shown] : cases) EXPECT_EQ(WithoutSecrets(text), shown);
}

TEST(ServerAddress, OnlyASoundOneIsFollowed) {
    // A port, a path and an IPv6 host are fine as long as the scheme stays https and the address
    // ends with a slash.
    for (const char* next : {"https://b.example/", "https://b.example:8443/v2/", "https://[::1]/"})
        EXPECT_TRUE(ServerAddress::MayFollow("https://a.example/", next)) << next;
    // Refused are a step down from https, another scheme or none, a missing final slash, a user
    // name, a query and a line break.
    for (const char* next : {"http://b.example/", "https://b.example", "file:///", "https://u@b.example/",
                             "https://b.example/?x=", "https://b.example/\n", "b.example/"})
        EXPECT_FALSE(ServerAddress::MayFollow("https://a.example/", next)) << next;
    // Plain http may be followed when the present address is plain http too.
    EXPECT_TRUE(ServerAddress::MayFollow("http://a.example/", "http://b.example/"));
}

TEST_F(RequestsTest, StatisticsEvents) {
    const auto statistics = Make<Statistics>();
    Game::ServiceProvider = statistics;
    ServerLogs::LoadGame();
    ServerLogs::ShareSuccess();
    ServerLogs::SocketDisconnect(5);
    // The first window sends two events, winOpen and w_show; the second window below adds just
    // winOpen.
    ServerLogs::OnWindowOpen("A", ServerLogsParams({{"val", 1}}));
    // The empty list added last must not clear the positions already there: "pos" stays [2].
    ServerLogs::OnWindowOpen("B", ServerLogsParams({{"val", 1}}).AddBankItems({2}).AddBankItems({}));
    // The move and the tutorial step are recorded for level 3 but not for level 4, so the two
    // passes add two events and not four.
    for (const int level : {3, 4}) {
        // The step is counted from 0 here and from 1 in the event, so 0 is sent as "mv_step":1.
        ServerLogs::FieldMove(level, 0, 2, "");
        ServerLogs::LevelTutor(level, 1);
        ServerLogs::StartLevelClick(level, ServerLogs::Continue); // nothing is known of leagues yet
    }
    EXPECT_THAT(statistics->events,
                testing::ElementsAre(R"({"act":"gl"})", R"({"act":"share_success","data":{}})",
                                     R"({"act":"sr0_5"})", R"({"act":"winOpen","data":{"val":1}})",
                                     R"({"act":"w_show","data":{"val":1}})",
                                     R"({"act":"winOpen","data":{"val":1,"pos":[2]}})",
                                     R"({"act":"move","data":{"mv_step":1,"chip":2,"cmb":""}})",
                                     R"({"act":"tut","data":{"lvl":3,"stp":1}})"));
}

TEST(ServerSettings, NumbersWithWhichNobodyCouldPlayAreNotTaken) {
    // "told" is what the server sends and "read" what is left after limiting. A frame rate of 1 is
    // raised to 20 and one of 999,999 lowered to 120, but 0 passes unchanged, as does a ping
    // interval of -1.
    const struct {
        const char* key;
        std::int64_t told, read;
    } cases[] = {{"fps", 999'999, 120},
                 {"fps", 1, 20},
                 {"fps", 60, 60},
                 {"fps", 0, 0}, // it stays
                 {"ping_int", 1, 5},
                 {"ping_int", 2'000'000'000, 3600},
                 {"ping_int", -1, -1},
                 {"logs_batch", 2'000'000'000, 1000}, // without pings
                 {"logs_batch", 50, 50},
                 {"req_timeout", 1, 5},
                 {"req_timeout", 9999, 60},
                 {"wait_model", 9999, 30},
                 {"wait_model", -9, 0},
                 {"wait_model", 7, 7},
                 {"crashlog_tm", 9999999, 86'400},
                 {"max_crash_for_session", 9999, 100}};
    for (const auto& [key, told, read] : cases) {
        // Reads an answer with this single key and writes it back, so the number compared is the
        // one the parsed answer holds.
        const auto answer = ReadJson<GetServerOperation::Response>(Json(Json::Map{{key, told}}).Print());
        EXPECT_EQ(Json::Parse(WriteJson(answer))[key].Integer(), read) << key << " " << told;
    }
}
