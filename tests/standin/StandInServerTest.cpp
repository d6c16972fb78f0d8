/*
 * Tests the server both through the game's own client and through raw signed requests that a
 * well-behaved client wouldn't send. Most tests first call `Connect`, which gives them the player
 * behind `Account()`, then send requests and look at the answer, the account or the state after
 * `RestartServer`. A large part is about which uploaded game may replace the saved one, decided by
 * the ids in its save history. Others cover lost answers, a disk that refuses, pushes, and
 * invented players, who are computed from the clock. The last test leaves the in-process transport
 * for real sockets.
 */
#include "StandInTest.h"
#include "config/levels/LevelData.h"
#include "config/progress/Locations.h"
#include "core/BuildSettings.h"
#include "core/GameLogger.h"
#include "engine/data/Files.h"
#include "engine/net/LocalServer.h"
#include "engine/net/Network.h"
#include "engine/time/Clock.h"
#include "foundation/Format.h"
#include "gameplay/level/UserLevelData.h"
#include "net/QueryErrors.h"
#include "net/ServerLogs.h"
#include "net/operations/UserOperations.h"
#include "net/push/WebSocketController.h"
#include "net/query/SignedRequest.h"
#include "net/rules/SaveHistory.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserRegisterData.h"
#include "service/JournalUploader.h"
#include "service/local/LocalServiceProvider.h"
#include "standin/InventedPlayers.h"
#include "standin/StandInPort.h"
#include "standin/StandInRules.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"
#include "standin/teams/TeamChanges.h"

namespace {
/// A feature of the tests' own: it counts the events "tally" of each player.
struct Tally {
    static constexpr const char* Key = "tally";
    int Count = 0;
    RECORD(Tally);
};
RECORD_FIELDS(Tally, FIELD(Count));

// Registered while globals are initialized, so the handler is in place before a test makes its
// server. It counts each time a record is carried out, which lets the tests tell a repeated
// delivery from a repeated effect.
const bool KNOWN = StandInServer::OnJournal([](StandInCall& call, const Json& record, BaseApiResponse&) {
    if (record["req"]["act"].Text() == "tally") ++call.Account.Saved.Get<Tally>().Count;
});

class StandInServerTest : public StandInTest {
protected:
    // The signature covers exactly the bytes of `json` and stands before them. The query after the
    // file name is there because the server has to find the file in spite of it.
    Json Post(const std::string& file, const std::string& json) {
        return Json::Parse(
            server->Handle("/" + file + "?rnd=1", SignedRequest::Signature(json) + json).bytes);
    }
    // Signs in as the connected player. `members` goes in without braces and must not be empty,
    // since a comma precedes it; a `seq` is sent only if the caller names one.
    Json Act(const std::string& members) {
        return Post("api.php", R"({"uid":")" + Account().Uid + R"(","auth_key":")" + Account().AuthKey +
                                   "\"," + members + "}");
    }
    /// A device uploads a game at this level. `saves` are the ids of the game's uploads, this one included.
    Json Upload(const std::vector<std::string>& saves, int level) {
        ServerUser user;
        user.LevelData.Make().LevelId = level;
        // The last id is also given as the save that was played; an upload without ids names none.
        SaveHistory{saves, saves.empty() ? "" : saves.back()}.WriteTo(user);
        return Act(R"("action":"profile","muid":"phone","serv_user":)" + WriteJson(user));
    }
    /// Listens to the player's own channel.
    Keep<WebSocketController> Listen() {
        const auto controller = Make<WebSocketController>(UserSocketSettings(), server->WebSocket);
        // "connected" goes into the same list as the messages, so a test can check where a
        // reconnect fell between two pushes.
        controller->OnConnect.Add(controller, [this](auto*) { news.push_back("connected"); });
        controller->OnDataStringReceive.Add(controller, [this](const std::string& text) {
            news.push_back(Json::Parse(text)["message"].Text());
        });
        controller->Subscribe({"other", Account().Channel().Name}, "user");
        return controller;
    }
    void Push(const std::string& channel, const std::string& text) {
        BaseApiResponse message;
        message.Message = text;
        server->Push(channel, message);
    }
    // A frame runs before each look at the condition, because what the tests wait for happens only
    // while the engine runs.
    static bool FramesUntil(const std::function<bool()>& condition) {
        return PollUntil([&] { return Engine::Frame(), condition(); });
    }

    std::vector<std::string> news;
};
} // namespace

TEST_F(StandInServerTest, ChecksWhatARealOneWould) {
    Connect();
    EXPECT_EQ(server->Handle("/api.php", std::string(32, '0') + "{}").bytes,
              R"({"error":"Wrong signature"})");
    EXPECT_EQ(server->Handle("/api.php", "").bytes, R"({"error":"Wrong signature"})");
    EXPECT_EQ(server->Handle("/admin.php", "").status, 404);
    EXPECT_TRUE(Post("api.php", "[")["error"]);
    EXPECT_TRUE(
        Post("api.php", R"({"action":"online","uid":")" + Account().Uid + R"(","auth_key":"x"})")["error"]);
    EXPECT_TRUE(Post("get_profile.php", R"({"muid":"500001","mauth_key":"x"})")["error"]);
    // A wrong session key is refused for an ordinary action, while a relogin with the same wrong
    // key is answered with the right one.
    EXPECT_THAT(Act(R"("action":"online","ssk":77)")["error"].Text(), testing::HasSubstr("Err seq"));
    EXPECT_EQ(Act(R"("action":"info_server","relogin":true,"ssk":77)")["ssk"].Integer(),
              Account().SessionKey);

    // An unknown action fails in its own place of the batch; the one after it is still carried
    // out.
    const Json batch = Act(R"("action":"requests","requests":[{"action":"juggle"},{"action":"online"}])");
    EXPECT_EQ(batch["responses"][0]["error"].Text(), R"(Unknown action "juggle")");
    EXPECT_FALSE(batch["responses"][1]["error"]);
}

TEST_F(StandInServerTest, AnAnswerThatWouldFillTheMemoryIsNotRead) {
    Connect();
    // 150,000 empty users make a short text, but each of them would become an object in memory.
    // The request has to end with an error, not with a partly read answer.
    std::string answer = R"({"users":{"0":{})";
    for (int i = 1; i < 150'000; ++i) answer += ",\"" + std::to_string(i) + "\":{}";
    way->AnswerOnce(answer + "}}", "online");
    EXPECT_TRUE(Ask(OnlineOperation()).Error().Is<UnreadableAnswer>());
}

TEST_F(StandInServerTest, HearsEachRecordOnceAndRemembersIt) {
    Connect();
    // The server hears the first upload of records but the device gets no answer, so it sends them
    // again. Two logs must still count as 2, not 3.
    way->Once(Mischief::LosingAnswer, "fllogs2");
    for (int i = 0; i < 2; ++i) {
        ServerLogs::SendLog("tally");
        Engine::RunSeconds(10);
    }
    RestartServer();
    // The first restart leaves the tally unopened in the loaded account. Saving the account in
    // that state must write the piece back as it was, which the second restart proves.
    Ask(OnlineOperation()); // saves a piece that nobody has opened
    RestartServer();
    EXPECT_EQ(Account().Saved.Get<Tally>().Count, 2);
}

TEST_F(StandInServerTest, ARequestThatIsSentAgainIsNotCarriedOutAgain) {
    Connect();
    std::vector<std::string> heard;
    server->Heard.Add(server, [&](const std::string& what, std::string_view) { heard.push_back(what); });
    // The fixed `seq` makes both sendings the same request. Seven others come between them, so
    // remembering only the latest number wouldn't do.
    const std::string request = R"("action":"online","seq":77)";
    const std::int64_t first = Act(request)["tm"].Integer();
    for (const int other : {76, 78, 79, 80, 81, 82, 83}) // the first was long on its way
        Act(Format(R"("action":"cmmntlist","seq":{})", other));
    // An hour later the repeat gets a fresh `tm`, yet `heard` has the action once: the time is
    // renewed, the work isn't.
    Clock::Simulate(first + 3600);
    EXPECT_EQ(Act(request)["tm"].Integer(), first + 3600) << "the device sets its clock by it";
    EXPECT_EQ(std::ranges::count(heard, "online"), 1);
}

TEST_F(StandInServerTest, WhoHasTakenTheirPrizesLeavesTheirPointsToTheTeam) {
    Connect();
    StandInAccount& mate = server->Accounts.Create();
    StandInAccount* const players[] = {&Account(), &mate};
    for (StandInAccount* player : players) {
        player->Level = 40;
        TeamChanges(*server, StandInTeams(*server).Require(1), Clock::Utc()).Enter(player->Uid);
    }
    const ServerScheduleItem run = EventCalendar::Upcoming("battle", Clock::Utc());
    Clock::Simulate(run.TimeStart + 60);
    for (const StandInAccount* player : players)
        Post("api.php", R"({"action":"cmmnt_event_start","type":"battle","uid":")" + player->Uid +
                            R"(","auth_key":")" + player->AuthKey + "\"}");
    // The mate's points are written straight into the account, as if earned during the run.
    mate.Profile.Make().Community.Make().Id = 1;
    ServerCommunityEventTeamBattleData battle;
    battle.EventId = run.Id;
    battle.Type = run.Type;
    battle.CurrentCommunityUsersScore[mate.Uid] = 900;
    mate.Global.Make().Community.Make().Events.Make().TeamBattleData = battle;

    Clock::Simulate(run.TimeEnd + 60);
    // Asks for the team's total as one member sees it. After the mate has ended the event, the
    // question goes to the other player, who has not.
    const auto scoreOfTeam = [&](StandInAccount& seenBy) {
        BaseApiResponse answer;
        StandInTeams(*server).Tell(seenBy, answer);
        return answer.GetCommunity().Events->TeamBattleData->CurrentCommunityScore;
    };
    const auto score = scoreOfTeam(mate);
    // Only a lower bound, since other members may add points of their own.
    EXPECT_GE(score, 900);
    StandInCall call{*server, mate, Clock::Utc()};
    BaseApiResponse unheeded;
    // By ending the event the mate gives up their own record of it, and the 900 points must stay
    // in the total.
    server->HearJournal(call, {Json::Parse(R"({"req":{"action":"event_end","type":"battle"}})")}, unheeded);
    EXPECT_EQ(scoreOfTeam(Account()), score);
}

TEST_F(StandInServerTest, ItKnowsEveryActionThatTheDeviceDoesNotAnswer) {
    Connect();
    for (const OperationKind* kind : OperationKind::All()) {
        const std::string action = kind->Action;
        // Actions that the device answers itself never need the server. Deleting the profile is
        // passed over because the later requests of the loop need the account.
        if (action.empty() || LocalServiceProvider::Knows(*kind) ||
            action == DeleteProfileOperation::Kind.Action)
            continue;
        const std::string json =
            Json(Json::Map{{"uid", Account().Uid}, {"auth_key", Account().AuthKey}, {"action", action}})
                .Print();
        // The requests carry none of the action's own members, so other errors are fine here; only
        // an unknown action counts.
        EXPECT_THAT(server->Handle("/api.php", SignedRequest::Signature(json) + json).bytes,
                    testing::Not(testing::HasSubstr("Unknown action")));
    }
}

TEST_F(StandInServerTest, ASocialAccountBringsItsProgressToAnotherInstall) {
    Connect();
    gateway->RequestPromise(UserInfoOperation());
    gateway->RequestPromise(UserNameOperation({.FirstName = "Rosie"}));
    const std::string first = Game::User->Uid();
    // The first question about this social account ties it to the player who asks; the second
    // install below finds that player by the same token.
    EXPECT_EQ(Ask(GetSNUserInfoOperation("token", "fb")).Get()->Uid, first);

    // Without its registration data the game connects as a new player, like a fresh install.
    Game::User->RegisterData->DataFile = {};
    Connect();
    ASSERT_NE(Game::User->Uid(), first);
    EXPECT_EQ(Ask(GetSNUserInfoOperation("token", "fb")).Get()->FirstName, "Rosie");
    const auto linked = Ask(LinkToSNOperation(Game::User->Uid(), "token", "fb")).Get();
    EXPECT_EQ(linked->Profile->Info->FirstName, "Rosie");

    // From here the second install plays as the first player, so the deletion hits the linked
    // account, and a later request in its name is refused.
    Game::User->RegisterData->ChangeUid(linked->Uid, linked->AuthKey);
    Connect();
    EXPECT_TRUE(Ask(DeleteProfileOperation("delete", "")).Get()->Success);
    EXPECT_TRUE(Ask(OnlineOperation()).IsRejected());
}

TEST_F(StandInServerTest, ProgressOfAnotherDeviceStaysUntilThePlayerHasChosen) {
    Connect();
    gateway->RequestPromise(UserInfoOperation());
    Engine::RunFrames(3);
    const std::string save = gateway->Local->History().Newest();
    // The device's own newest save is no change and its level 2 is stored. The unknown id is
    // reported as another game, and its level 9 must not replace the 2.
    for (const auto& [own, isAnother] : {std::pair(save, false), {"another", true}}) {
        const std::string saves = R"("saves":[")" + own + R"("])";
        EXPECT_EQ(Act(R"("action":"info_server",)" + saves)["profile_changed"].Flag(), isAnother);
        Upload({own}, isAnother ? 9 : 2);
    }
    EXPECT_EQ(Account().SavedLevel(), 2);
}

TEST_F(StandInServerTest, AGameOfALowerLevelTakesThePlaceOfAnotherOnlyWhenThePlayerHasSaidSo) {
    Connect();
    const auto levelAfter = [&](const std::vector<std::string>& saves, int sent) {
        const Json answer = Upload(saves, sent);
        // The flag and the saved level have to agree: a game is reported as changed exactly when
        // the upload wasn't taken.
        EXPECT_EQ(answer["profile_changed"].Flag(), sent != Account().SavedLevel());
        return Account().SavedLevel();
    };
    EXPECT_EQ(levelAfter({"a"}, 9), 9);
    EXPECT_EQ(levelAfter({"b"}, 1), 9);
    // This history contains "a", the saved game, so the player has seen that one and chosen
    // against it. That is why level 1 may replace 9, which the upload before, with "b" alone,
    // could not.
    EXPECT_EQ(levelAfter({"b", "a", "c"}, 1), 1);
}

TEST_F(StandInServerTest, AChoiceOnOneDeviceLetsNoOldGameOfAnotherReplaceTheSavedOne) {
    Connect();
    const auto levelAfter = [&](const std::vector<std::string>& saves, int sent) {
        Upload(saves, sent);
        return Account().SavedLevel();
    };
    EXPECT_EQ(levelAfter({"tablet 1"}, 8), 8);
    // The phone has fetched this game, and ended before it could save it.
    Ask(UpdateLinkOperation(true));
    // Neither of these two requests settles the choice. The saved game gives way only to a history
    // that contains "tablet 1", as the last upload has.
    Ask(UpdateLinkOperation(false));
    EXPECT_EQ(levelAfter({"phone 1"}, 2), 8);
    EXPECT_TRUE(
        Act(R"("action":"info_server","muid":"phone","saves":["phone 1"])")["profile_changed"].Flag());
    EXPECT_EQ(levelAfter({"phone 1", "tablet 1", "phone 2"}, 2), 2) << "the player has kept it";
}

TEST_F(StandInServerTest, AnOldCopyOfTheSameInstallTakesNothingThatWasBoughtOrBuilt) {
    Connect();
    // All uploads have level 41, so the ids alone decide. After "bought" is saved, {"a", "built"}
    // and {"a"} both lack it and are refused, though they come from the same install.
    EXPECT_FALSE(Upload({"a"}, 41)["profile_changed"].Flag());
    EXPECT_FALSE(Upload({"a", "bought"}, 41)["profile_changed"].Flag());
    EXPECT_TRUE(Upload({"a", "built"}, 41)["profile_changed"].Flag());
    EXPECT_TRUE(Upload({"a"}, 41)["profile_changed"].Flag());
}

TEST_F(StandInServerTest, AnEarlierGameIsOfferedToNoOtherDeviceOfThePlayer) {
    Connect();
    StandInAccount& earlier = server->Accounts.Create("");
    earlier.Level = 9;
    earlier.Profile.Make();
    server->Accounts.Link("advert", "tablet", earlier.Uid);
    // Reports an advert id for the device `muid` and tells whether the answer offers the game
    // linked to it. The finding belongs to the device: "1" is still offered the game when it sends
    // no id, while "2" never is.
    const auto isOfferedTo = [&](const std::string& muid, const std::string& advertId) {
        return Act(R"("action":"fllogs2","muid":")" + muid +
                   R"(","logs":[{"req":{"action":"uname","advert_id":")" + advertId + "\"}}]")["profiles"]
            .Has("advert");
    };
    EXPECT_TRUE(isOfferedTo("1", "tablet"));
    EXPECT_FALSE(isOfferedTo("2", ""));
    EXPECT_FALSE(isOfferedTo("2", "phone"));
    EXPECT_TRUE(isOfferedTo("1", "")) << "the phone hasn't answered for the tablet";
}

TEST_F(StandInServerTest, AnUploadReplacesOnlyTheGameThatItHasGrownFrom) {
    Connect();
    // Without a saved game the first row has nothing to be compared with.
    Account().Profile = nullptr;
    struct Row {
        std::vector<std::string> saves;
        int level;
        bool isTaken;
    };
    for (const auto& [saves, level, isTaken] : std::vector<Row>{
             {{"a"}, 5, true},
             {{"a", "b"}, 6, true},
             {{"a", "b"}, 6, true}, // its answer was lost
             {{"a", "c"}, 9, false},
             {{}, 9, false},
             {{"a", "c", "b", "d"}, 4, true}, // the player has kept that game
             {{"a", "b"}, 6, false},
         }) {
        SCOPED_TRACE(Json::List(saves.begin(), saves.end()).empty() ? "" : saves.back());
        // Read before the upload, which may replace the profile and with it the history that the
        // refusal has to show.
        const SaveHistory before = Account().Profile ? SaveHistory::Of(*Account().Profile) : SaveHistory();
        const Json answer = Upload(saves, level);
        EXPECT_EQ(answer["profile_changed"].Flag(), !isTaken);
        // In the refused rows the sent level differs from the saved one (9 against 6 twice, then 6
        // against 4), so equal levels do mean that the upload was taken.
        EXPECT_EQ(Account().SavedLevel() == level, isTaken);
        if (isTaken) continue;
        // A refusal brings the saved game along, so the device can show the player both.
        EXPECT_EQ(answer["remote_profile"]["saves"].Elements().back().Text(), before.Newest());
        EXPECT_EQ(answer["remote_profile"]["played_save"].Text(), before.PlayedSave);
    }
}

TEST_F(StandInServerTest, AGameWithoutIdsIsNotReplacedByAPoorerOne) {
    Connect();
    const auto upload = [&](int level, const std::vector<std::string>& saves) {
        Upload(saves, level);
        return Account().SavedLevel();
    };
    // A saved game without a history leaves only the level to compare.
    Account().Profile.Make().LevelData.Make().LevelId = 7;
    EXPECT_EQ(upload(6, {"a"}), 7);
    EXPECT_EQ(upload(9, {"b"}), 7) << "the player is asked first";
    // Starts afresh, since the refused 6 had already turned the matter into a choice for the
    // player. With no such refusal before it, a richer game (8 against 7) is taken at once.
    Account().Profile = nullptr;
    Account().Profile.Make().LevelData.Make().LevelId = 7;
    EXPECT_EQ(upload(8, {"a"}), 8);
}

TEST_F(StandInServerTest, ADeviceIsToldOfANewerGameUntilItHasThat) {
    Connect();
    // The two actions differ in kind, but both must report a newer game to a device whose `saves`
    // lack the newest saved id.
    const auto isTold = [&](const char* request) {
        return Act(Format(R"("muid":"tablet",{})", request))["profile_changed"].Flag();
    };
    Account().Profile = nullptr;
    Upload({"a", "b"}, 6);
    for (int time = 0; time < 2; ++time) // the answer may be lost
        EXPECT_TRUE(isTold(R"("action":"server","clean_seq":true,"saves":["a"])"));
    EXPECT_FALSE(isTold(R"("action":"info_server","saves":["a","b"])"));
    Upload({"a", "b", "c"}, 6); // while the game was on its way
    EXPECT_TRUE(isTold(R"("action":"info_server","saves":["a","b"])"));
    // The device is ahead here: its history contains "c" and goes on to "d", so there is nothing
    // to fetch.
    EXPECT_FALSE(isTold(R"("action":"info_server","saves":["a","b","c","d"])"));
}

TEST_F(StandInServerTest, WhatTheDiskDoesNotTakeHasNotArrived) {
    Connect();
    const std::string json =
        Format(R"({"uid":"{}","auth_key":"{}","action":"profile","serv_user":{"level_data":{"level_id":9}}})",
               Account().Uid, Account().AuthKey);
    const auto status = [&] {
        return server->Handle("/api.php", SignedRequest::Signature(json) + json).status;
    };
    // Reading still works and only writing fails, so the server knows the player but can't keep
    // the upload. It must not answer as if it had.
    Files::PretendRefusal([](const std::string&, bool isToBeWritten) { return isToBeWritten ? EROFS : 0; });
    EXPECT_EQ(status(), 503);
    Files::PretendRefusal({});
    EXPECT_EQ(status(), 200);
}

TEST_F(StandInServerTest, WhatWasToldToAClosedFolderIsCarriedOutWhenItIsSentAgain) {
    Connect();
    const std::string uid = Account().Uid;
    // Built before the restart, while the account can still be read. The `seq` is the same both
    // times, so a server that noted the failed attempt as done would skip the second one.
    const std::string json = Format(
        R"({"uid":"{}","auth_key":"{}","seq":7,"action":"profile","serv_user":{"level_data":{"level_id":9}}})",
        uid, Account().AuthKey);
    const auto status = [&] {
        return server->Handle("/api.php", SignedRequest::Signature(json) + json).status;
    };
    // Here reading fails too, so the restarted server can't see its players. It has to answer 503
    // instead of calling the player unknown.
    Files::PretendRefusal([own = StandInServer::UsualFolder()](const std::string& path, bool) {
        return path.starts_with(own) ? EACCES : 0;
    });
    RestartServer();
    EXPECT_EQ(status(), 503);
    Files::PretendRefusal({});
    EXPECT_EQ(status(), 200);
    EXPECT_EQ(server->Accounts.Find(uid)->Level, 9);
}

TEST_F(StandInServerTest, AFolderThatIsDeletedMeanwhileComesBackWithAllPlayers) {
    Connect();
    const std::string first = Game::User->Uid();
    Game::User->RegisterData->DataFile = {};
    Connect();
    // The server goes on running without its folder. One request by the second player must bring
    // back the files of both, although the first player did nothing since.
    std::filesystem::remove_all(StandInServer::UsualFolder());
    ASSERT_TRUE(Ask(OnlineOperation()).IsResolved());
    RestartServer();
    EXPECT_TRUE(server->Accounts.Find(first));
    EXPECT_TRUE(server->Accounts.Find(Game::User->Uid()));
}

TEST_F(StandInServerTest, PushesReachWhoListensAlsoAfterABreak) {
    Connect();
    const auto controller = Listen();
    Push(Account().Channel().Name, "one");
    Push("ch:somebody", "not ours");
    Engine::RunFrames(2);
    // What is pushed during the break isn't delivered later. The seconds before and after give the
    // client time to notice the loss and connect again, which shows as the second "connected".
    way->SetOnline(false);
    Push(Account().Channel().Name, "lost");
    Engine::RunSeconds(7);
    way->SetOnline(true);
    Engine::RunSeconds(5);
    Push(Account().Channel().Name, "two");
    Engine::Frame();
    EXPECT_THAT(news, testing::ElementsAre("connected", "one", "connected", "two"));
}

TEST(InventedPlayers, GoOnByTheClockAloneEachInTheirOwnDay) {
    // The start falls on 8:00 UTC, so the days counted from it run from 8 to 8, while
    // `hoursAtPlay` uses the hours of the clock.
    constexpr std::int64_t start = 1800000000, hour = 3600, day = 24 * hour, step = 600;
    std::set<std::int64_t> hoursAtPlay;
    for (const InventedPlayer& player : InventedPlayer::All()) {
        int wins = 0;
        std::int64_t rest = 0, longestRest = 0;
        std::set<int> ofDays;
        for (std::int64_t time = start; time < start + 30 * day; time += step) {
            const int won = player.WinsBetween(time, time + step);
            const bool plays = player.NextAtPlay(time) < time + step;
            wins += won;
            // Rest grows by whole steps of 600 seconds and falls to 0 in a step with any play. A
            // pause of 8 hours may therefore be measured one step short, which the bound below
            // allows for.
            rest = plays ? 0 : rest + step;
            longestRest = std::max(longestRest, rest);
            if (plays) hoursAtPlay.insert(time % day / hour);
            EXPECT_TRUE(plays || won == 0) << "somebody wins in their sleep";
            EXPECT_LE(player.LastSeen(time), time);
            if (player.NextAtPlay(time) == time) EXPECT_EQ(player.LastSeen(time), time);
            if ((time - start) % day == 0) ofDays.insert(player.WinsBetween(time, time + day));
        }
        // Wins of adjoining spans must add up to those of the whole, so the 4320 short steps count
        // nothing twice and lose nothing at their borders.
        EXPECT_EQ(wins, player.WinsBetween(start, start + 30 * day)) << "however often it is asked";
        EXPECT_NEAR(wins, 30 * player.WinsPerDay, player.WinsPerDay + 1);
        EXPECT_GE(longestRest, 8 * hour - step);
        EXPECT_GE(ofDays.size(), 4u) << "every day is the same";
    }
    // Each player has a long rest, but together they cover the whole clock: at every hour somebody
    // plays.
    EXPECT_EQ(hoursAtPlay.size(), 24u);
    EXPECT_EQ(InventedPlayer::Pick(5, 1), InventedPlayer::Pick(5, 1));
    EXPECT_NE(InventedPlayer::Pick(5, 1), InventedPlayer::Pick(5, 2));
}

TEST(InventedPlayers, AreOnTheirWayInARaceThatIsJoinedButNotAtItsFinish) {
    const auto server = Make<StandInServer>();
    StandInAccount& account = server->Accounts.Create();
    for (std::int64_t time = 1800000000, races = 0; races < 30; ++races) {
        const ServerScheduleItem run = EventCalendar::Upcoming("tip", time);
        // Eleven hours into the race the leader must have points but not yet the number needed, or
        // a player who joins late would meet either an idle room or a decided race.
        StandInCall call{*server, account, run.TimeStart + 11 * 3600}; // in the evening
        BaseApiResponse answer;
        EventRooms::Join(call, "tip", run.Id, answer);
        const ServerRaceEventData& race = *answer.GetGlobal().Races->Tip;
        int most = 0;
        for (const auto& [uid, score] : race.Room->UsersScores) most = std::max(most, score);
        EXPECT_GT(most, 0);
        EXPECT_LT(most, *race.NeedScores);
        // Goes on a day after this race's end, so the next round finds a later race.
        time = run.TimeEnd + 86400;
    }
}

TEST(InventedPlayers, HaveProfilesThatFitTheirPlaces) {
    const StandInRules rules;
    const InventedPlayer& player = InventedPlayer::All().front();
    // One card is from early in the game, the other from beyond its last level, where the place
    // stays at the last one and the league score equals the royal score.
    const ServerUser cook = player.Card(30, 1800000000, rules), chef = player.Card(190, 1800000000, rules);
    EXPECT_EQ(cook.Info->locations_end, 2);
    EXPECT_EQ(std::tuple(chef.Info->locations_end, chef.Info->league_all_score),
              std::tuple(rules.LastPlace, *chef.RoyalScore));
    EXPECT_GT(chef.Info->league_max_score, 0);
}

TEST_F(StandInServerTest, WorksOverRealSockets) {
    const BuildSettings build = BuildSettings::Instance();
    // Port 0 lets the system choose a free one; `Address` then tells which.
    const auto port = Make<StandInPort>(Keep(server.Get()), 0);
    const LoopbackServer::Certificate certificate{folder / "certificate.pem", folder / "key.pem"};
    // A self-signed certificate for the loopback address. The address is also given as a
    // subjectAltName, which is where TLS clients look for it. The test needs the `openssl`
    // command.
    ASSERT_EQ(std::system(
                  ("openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -subj /CN=127.0.0.1 "
                   "-addext subjectAltName=IP:127.0.0.1 -out " +
                   certificate.file + " -keyout " + certificate.keyFile + " 2>/dev/null")
                      .c_str()),
              0);
    // The address only has to be there while `Start` sets the game up; the settings are put back
    // right after it, so they don't leak into other tests.
    BuildSettings::Instance().releaseServer = port->Address();
    Network::PretendReachable(true);
    const Keep<InProcessTransport> unplugged(way.Get());
    Transport::Use(Make<NetworkTransport>());
    Start();
    BuildSettings::Instance() = build;
    ASSERT_TRUE(FramesUntil([&] { return gateway->OnConnect().IsResolved(); }));

    // Far more than a single read from a socket usually returns, so the server has to collect the
    // request piece by piece before it can check the signature.
    ServerLogs::SendLog("tally", Json::Map{{"long", std::string(300000, 'x')}});
    gateway->ForceLog();
    gateway->SendLog(LogType::COMMON, "A log");
    EXPECT_TRUE(FramesUntil(
        [&] { return gateway->Journal->Count() == 0 && std::ranges::count(heard, "gamelog.php"); }));
    EXPECT_EQ(Account().Saved.Get<Tally>().Count, 1);

    const auto pushArrives = [&](const std::string& text) {
        news.clear();
        const auto controller = Listen();
        // Waits for either a connection or a logged error. If nothing came into `news`, the
        // connection failed and pushing would prove nothing.
        if (!FramesUntil([&] { return !news.empty() || log->Has("WebSocket error"); }) || news.empty())
            return false;
        Push(Account().Channel().Name, text);
        return FramesUntil([&] { return news.back() == text; });
    };
    // Above 65,535 bytes a WebSocket frame states its length in 64 bits, so this also covers the
    // longest form of the header.
    EXPECT_TRUE(pushArrives(std::string(200000, 'p')));

    news.clear();
    // Pushed before anybody listens; it must still arrive once the socket is open.
    Push(Account().Channel().Name, "while the socket opens");
    const auto late = Listen();
    EXPECT_TRUE(FramesUntil([&] { return !news.empty() && news.back() == "while the socket opens"; }));

    const auto safePort = Make<StandInPort>(Keep(server.Get()), 0, certificate);
    Network::End(); // whom it trusts is read with the first socket
    // Makes the test's own certificate a trusted one for the sockets opened from here on.
    setenv("SSL_CERT_FILE", certificate.file.c_str(), 1);
    EXPECT_TRUE(pushArrives("over TLS"));
    unsetenv("SSL_CERT_FILE");
    // Trust is read anew once more, now without the certificate, so the same connection has to
    // fail.
    Network::End();
    EXPECT_FALSE(pushArrives("from a stranger"));
    Network::PretendReachable({});
}
