/*
 * Hands written server answers to the player's model and checks what is applied, in which order,
 * and when nothing may be. Receive brings an ordinary answer and UpdatePushed a push, which may do
 * less; PushesMeanwhile settles which of the two is newer when they cross. The tests start from
 * the same player, uid 7 with 500 coins, so the coins often serve as the sign that an answer was
 * taken. The last tests cover what an answer can order besides data: ending a level, a command in
 * the message, a change of group.
 */
#include "PlayerTest.h"

#include "config/items/Items.h"
#include "config/levels/LevelsData.h"
#include "core/Screens.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "events/GlobalSchedule.h"
#include "foundation/GameTime.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/UserLevelData.h"
#include "offers/UserOfferType.h"
#include "offers/UserOffers.h"
#include "profile/PushesMeanwhile.h"
#include "profile/ServerCommand.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserRegisterData.h"
#include "profile/UserWinBonusData.h"
#include "profile/locations/UserLocations.h"

namespace {
// The least that makes an offer which can be created: its window does nothing, so offers can be
// read from an answer without a screen.
struct PlainOffer : UserOffer {
    using UserOffer::UserOffer;
    void ShowMainWindow(const LogParams&) override {}
};
// The initialiser does the work: it makes the type name "plain" known before the tests below read
// offers of that type. The constant itself is not read again.
const bool KNOWN = UserOfferType::Know<PlainOffer>("plain");

using ServerDataUpdaterTest = PlayerTest;
} // namespace

TEST_F(ServerDataUpdaterTest, AnAnswerWithEveryKeyIsAppliedInItsOrder) {
    std::string order;
    // Whatever was sent since the last step is written in brackets before the step. A bracket
    // therefore stands between the step that came before the request and the one that came after
    // it.
    const auto note = [&](const std::string& step) {
        if (const std::string sent = server->Sent(); !sent.empty()) order += "[" + sent + "] ";
        order += step + " ";
    };
    const auto listen = [&](Event<>& event, const char* name) { event.Add(log, [&, name] { note(name); }); };
    // SubscribeChanges leaves out the value that is there already, so subscribing adds no step to
    // the record.
    const auto follow = [&](auto& value, const char* name) {
        value.SubscribeChanges(log, [&, name](const auto&) { note(name); });
    };
    Game::ServerDataUpdater->UpdatedUser.Add(log,
                                             [&](const std::string& uid, const ServerUser*, bool byServer) {
                                                 // Changes made on the device raise the same event;
                                                 // only those from the server belong in the record.
                                                 if (byServer) note("user:" + uid);
                                             });
    follow(*User().Items->ReactiveStars(), "items");
    listen(User().Locations->Updated, "locations");
    follow(User().LevelData->LevelIdReactive, "level");
    listen(User().Lives->Updated, "lives");
    follow(User().MouseBonus->ReactiveProgress, "bonus");
    listen(Game::Global->Schedule->Updated, "schedule");
    follow(Game::IsDebugConsole, "console");
    listen(User().Offers->Updated, "offers");
    const auto info = Screens::ShowInfo.AnswerInstead([&](auto, const std::string& text, auto) {
        note(text);
        return Promise<>::Resolved();
    });
    // The items of this answer hold only id 2, so the coins can move for nothing but the payment.
    // That makes their counter the mark of the payment's step.
    follow(*User().Items->ReactiveMoney1(), "payment");
    // These answers hold nothing but is_local, so the requests sent on the way bring no data that
    // would add steps of their own.
    for (const char* action : {"local_save_global", "reset_moves", "save_user_stats"})
        server->Answers[action] = R"({"is_local":true})";

    // The keys stand in another order than the steps expected below: payment comes first in the
    // text and last in the record. The order is thus that of the updater, and new keys need a
    // chosen place there.
    Receive(R"({"payment":[{"id":1,"cnt":5}],"message":"hello","reset_moves":1,"admin":{"level_result":true},
        "tester":1,"debug_console":1,"global":{"schedule":[]},"show_adv":{"id":3,"aid":1},
        "user":{"server":{"actions":{"1":{"type":"plain","tm":1900000000}}},"user_state":{"dif":3},"bonus":{"p":2},
            "lives":{"tmempty":5},"level_data":{"level_id":4},"sett":{"music":0},"advert_data":{"buy_moves":1},
            "adverts":{},"locations":{"current":1},"items":{"2":9}},
        "users":{"8":{},"7":{"info":{"fn":"Ann"}},"9":{}},"fv":"0.0.1"})");

    // Items come before the level and the offers, and the payment comes after the message. User 7
    // is told of twice, once from "users" and once when the "user" part has been applied.
    EXPECT_EQ(
        order,
        "[save_user_stats] user:7 user:8 user:9 items locations "
        "[local_save_serv_ad local_save_user_advert_data] level lives bonus [local_save_user_state] user:7 "
        "schedule [local_save_global] console offers [reset_moves] hello [addServDrop] payment ");
    // The tester's flag raises no step in the record, so it is checked by itself.
    EXPECT_TRUE(User().IsTester);
}

TEST_F(ServerDataUpdaterTest, APieceThatFailsCostsOnlyItself) {
    // Throws out of the middle of the update, where a view would. The level, the offers and the
    // payment come after the locations and still have to arrive.
    User().Locations->Updated.Add([] { throw std::runtime_error("a broken view"); });
    Receive(R"({"user":{"locations":{},"level_data":{"level_id":4},"server":{"actions":{
        "1":{"type":"plain","tm":{"not":"a time"}},"2":{"type":"plain","tm":1900000000}}}},"payment":[{"id":1,"cnt":5}]})");

    EXPECT_EQ(User().Level(), 4);
    EXPECT_TRUE(User().Offers->GetById(2));
    EXPECT_EQ(Count(Coins), 505);
    // One exception is from the listener above, the other from offer 1, whose time is an object
    // and cannot be read. Offer 2 of the same list is kept, and the payment makes 500 + 5 = 505
    // coins.
    EXPECT_EQ(log->Count(LogKind::Exception), 2);
    EXPECT_TRUE(log->Has("offer 1"));
}

TEST_F(ServerDataUpdaterTest, NothingIsAppliedForAnOldVersionOrAnotherSession) {
    const std::string version = std::exchange(Device::About().version, "1.10");
    Game::SessionKey = 5;
    Game::SecondCopyFound.Add(log, [] {});
    // Versions are compared part by part as numbers: 9 is less than 10, so 1.9.5 is older than
    // 1.10, while 1.10.1 and 2 are newer and stop the answer. A version that cannot be read, such
    // as 2.x, stops nothing. Another session key is refused unless fstssk names the same key. The
    // refused heads stand last because nothing in this loop takes the error flag back.
    for (const auto& [head, isApplied] : {std::pair(R"("fv":"1.9.5")", true),
                                          {R"("fv":"1.10.0")", true},
                                          {R"("fv":"1.10.0.7")", true},
                                          {R"("fv":"2.x")", true},
                                          {R"("fv":"20271227-release")", true},
                                          {R"("fv":"9999999999999")", true},
                                          {R"("fv":".")", true},
                                          {R"("ssk":5)", true},
                                          {R"("ssk":6,"fstssk":6)", true},
                                          {R"("ssk":6)", false},
                                          {R"("fv":"1.10.1")", false},
                                          {R"("fv":"2")", false}}) {
        const int before = Count(Coins);
        // Each answer pays one coin, so a higher count shows that it was applied.
        Receive(std::string("{") + head + R"(,"payment":[{"id":1,"cnt":1}]})");
        EXPECT_EQ(Count(Coins) > before, isApplied) << head;
        EXPECT_EQ(Game::IsSskError(), !isApplied) << head;
    }
    // The device's version is shared beyond this test. The checks above do not end the test when
    // they fail, so this line is still reached.
    Device::About().version = version;
}

TEST_F(ServerDataUpdaterTest, NoPushChangesTheAccountAndOnlyAProvedOnePays) {
    int reloads = 0, questions = 0;
    const auto asking = Game::GetServerUserInfo.AnswerInstead([&] { ++questions; });
    const auto reload = Game::Reload.AnswerInstead([&](bool, bool) {
        ++reloads;
        return Promise<>::Resolved();
    });
    const auto answer = ReadJson<BaseApiResponse>(
        R"({"message":"/forcechangeuid 8 theKey","payment":[{"id":1,"cnt":5}],"user":{"reg_tm":3}})");
    // Both rounds push the same answer. The registration time is taken either way, the five coins
    // only in the proved round, and the command in the message in neither: the uid stays 7.
    for (const bool isProved : {false, true}) {
        Game::ServerDataUpdater->UpdatePushed(answer, isProved);
        // Counts in a push are not taken over, or the coins would no longer be 500 or 505. The
        // player's record is asked for instead, once in a round although two pushes came.
        Game::ServerDataUpdater->UpdatePushed(
            ReadJson<BaseApiResponse>(R"({"is_local":true,"c_items":{"1":{"r":9}}})"), isProved);
        EXPECT_EQ(std::tuple(User().Uid(), Count(Coins), User().RegisterTime, reloads),
                  std::tuple("7", isProved ? 505 : 500, 3, 0));
        EXPECT_EQ(std::exchange(questions, 0), 1);
    }
    EXPECT_EQ(Profile().GetItems().GetCount(Coins), 505); // what was paid for outlasts the run

    // As an ordinary answer the same message does change the account.
    Game::ServerDataUpdater->Update(answer);
    EXPECT_EQ(std::tuple(User().Uid(), User().RegisterData->AuthKey(), reloads),
              std::tuple("8", "theKey", 0)); // the game still loads, and would ignore it
    // The reload waits for the end of loading: the count goes from 0 to 1 only here.
    Game::GameLoadingPromise.Resolve();
    EXPECT_EQ(reloads, 1);
    // The message carries the account's key in plain text, so logging the whole message would give
    // the key away.
    EXPECT_FALSE(log->Has("theKey"));
}

TEST_F(ServerDataUpdaterTest, AnAnswerIsNotTakenForLateBecauseTheDeviceWasAhead) {
    // The device is an hour ahead of the server. If the push were noted by the device's clock, it
    // would seem 3600 seconds newer than an answer stamped with the server's present time, and
    // that answer would be dropped as late.
    const std::int64_t serverNow = GameTime::Now() - 3600;
    GameTime::UpdateFromServer(serverNow);
    const auto record = ReadJson<BaseApiResponse>(R"({"global":{"cmmnt":{"events":{}}}})");
    Game::ServerDataUpdater->UpdatePushed(record, true);
    BaseApiResponse answer = record;
    answer.TimeStamp = serverNow;
    EXPECT_FALSE(PushesMeanwhile::HaveOvertakenLate(answer));
}

TEST_F(ServerDataUpdaterTest, APushedTimetableIsNewerThanThatOfItsOwnFamilyAlone) {
    // Made before the push is heard, so that the push falls within its lifetime.
    const PushesMeanwhile pushes;
    PushesMeanwhile::Hear(ReadJson<BaseApiResponse>(R"({"global":{"race":{"schedule":[]}}})"));
    auto answer = ReadJson<BaseApiResponse>(
        R"({"global":{"race":{"schedule":[{"id":1}]},"cups":{"schedule":[{"id":2}]}}})");
    // Takes out of the answer what a push has made old. The push spoke of the race alone, so the
    // cups keep their schedule.
    pushes.HaveOvertaken(answer);
    EXPECT_FALSE(answer.Global->Races->Schedule);
    EXPECT_TRUE(answer.Global->Cups->Schedule);
}

TEST_F(ServerDataUpdaterTest, PaidItemsAreCreditedOnceAndShownAfterTheLock) {
    Game::ServerDataUpdater->LockPaymentPromise();
    // The same 50 coins stand in the payment and in c_items. Adding both would give 600; 550 shows
    // that they count once.
    Receive(R"({"is_local":true,"payment":[{"id":1,"cnt":50}],"c_items":{"1":{"c":50,"r":550}}})");
    EXPECT_EQ(Count(Coins), 550);
    // The coins are in the model at once, while the promise, for which the showing waits, stays
    // open until the lock is taken off.
    EXPECT_TRUE(Game::ServerDataUpdater->PaymentPromise.IsPending());
    Game::ServerDataUpdater->UnlockPaymentPromise();
    EXPECT_TRUE(Game::ServerDataUpdater->PaymentPromise.IsResolved());
}

TEST_F(ServerDataUpdaterTest, AnAdministratorEndsTheRunningLevel) {
    GamePlayConst::SetTimeScale(0);
    Game::HudState = HudState::Game;
    for (const bool isWon : {true, false}) {
        Game::PlayField = Object::New("Board")->Add<PlayfieldView>();
        // The level is cloned so that a running game works on its own copy and not on the shared
        // configuration, which the second round uses again.
        const auto stats = Make<GameStats>(Game::Static->Levels->Get(4)->Clone(), LevelStart{.isTest = true});
        Game::PlayField->StartGame(stats);
        Engine::RunSeconds(1);
        Receive(std::string(R"({"admin":{"level_result":)") + (isWon ? "true}}" : "false}}"));
        // Time for the level to come to its end, since the result is read only afterwards.
        Engine::RunSeconds(10);
        EXPECT_EQ(stats->Result, isWon ? GameResult::WIN : GameResult::LOSE);
        EXPECT_EQ(stats->ForceWin, isWon);
        Game::PlayField->Owner()->Destroy();
    }
}

TEST(ServerCommandTest, QuotesKeepTheirBlanks) {
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"/do", {}},
        {"/do a b", {"a", "b"}},
        {R"(/do "a b")", {"a b"}},
        {R"(/do "a b" c)", {"a b", "", "c"}},
    };
    for (const auto& [message, arguments] : cases) {
        EXPECT_EQ(ServerCommand::Parse(message)->Name, "do");
        EXPECT_EQ(ServerCommand::Parse(message)->Arguments, arguments) << message;
    }
    // The slash has to be the very first character: a blank or a word before it makes the message
    // plain text.
    for (const char* message : {"", " /do", "do /it"}) EXPECT_FALSE(ServerCommand::Parse(message));
}

TEST_F(ServerDataUpdaterTest, TheServerMovesThePlayerToAnotherGroup) {
    Receive(R"({"need_grp":2})");
    // The group is kept in memory and in the preferences, and both have to change together.
    EXPECT_EQ(std::pair(UserData::Group(), Preferences::GetNumber(StaticData::GRP_KEY)), std::pair(2, 2));
}
