#include "UserTest.h"
#include "engine/time/Clock.h"
#include "net/query/SignedRequest.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunity.h"
#include "standin/InventedPlayers.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/teams/TeamChanges.h"

namespace {
/// Ann, Ben and Cid play on devices of their own, in a team that Ann has founded.
class TeamMatesTest : public UserTest {
protected:
    TeamMatesTest() {
        LoadPackaged();
        Clock::HoldUtc(1'800'000'000);
        server = Make<StandInServer>();
    }
    ~TeamMatesTest() override { Clock::HoldUtc(-1); }

    Json Ask(const std::string& uid, const char* action, Json::Map request = {}) {
        request["action"] = action;
        request["uid"] = uid;
        request["auth_key"] = server->Accounts.Find(uid)->AuthKey;
        const std::string json = Json(request).Print();
        Json answer = Json::Parse(server->Handle("/api.php", SignedRequest::Signature(json) + json).bytes);
        EXPECT_FALSE(answer["error"]) << action << ": " << answer["error"].Text();
        return answer;
    }
    /// A new team that joins the next run.
    void Begin(const std::string& type) {
        run = EventCalendar::Upcoming(type, Clock::Utc() + CalendarRow::Week);
        Clock::HoldUtc(run.TimeStart + 60);
        SavedTeam& team = StandInTeams(*server).Found({"Crumbs", "", 1, 15, 3, "en"});
        teamId = team.Id;
        for (std::string* uid : {&Ann, &Ben, &Cid}) {
            StandInAccount& account = server->Accounts.Create();
            *uid = account.Uid;
            account.Level = 30;
            TeamChanges life(*server, team, Clock::Utc());
            team.Members.Empty() ? life.BeFoundedBy(*uid) : life.Enter(*uid);
            Ask(*uid, "cmmnt_event_start", {{"type", type}});
        }
    }
    /// What the device has counted, with its next profile.
    void Score(const std::string& uid, int points) {
        const Json event = Json::Map{{"type", run.Type}, {"sid", run.Id}, {"sc", Json::Map{{uid, points}}}};
        const Json team = Json::Map{{"events", Json::Map{{run.Type, event}}}};
        Ask(uid, "profile",
            {{"serv_user", Json::Map{{"cmmnt", Json::Map{{"id", teamId}}}}},
             {"serv_global", Json::Map{{"cmmnt", team}}}});
    }
    Json Seen(const std::string& uid) {
        return Ask(uid, "info_server")["global"]["cmmnt"]["events"][run.Type];
    }
    /// The coins of the prize for a place in the team, or of the team.
    std::int64_t Take(const std::string& uid, const char* which) {
        const Json answer = Ask(uid, "cmmnt_event_reward", {{"type", run.Type}, {which, true}});
        return answer["serv"][uid]["drop"][0]["drop"][0]["cnt"].Integer();
    }
    void Leave(const std::string& uid) { Ask(uid, "cmmntexit", {{"id", teamId}}); }

    std::string Ann, Ben, Cid;
    int teamId = 0;
    ServerScheduleItem run;
    Keep<StandInServer> server;
};
} // namespace

TEST_F(TeamMatesTest, WhatTheTeamHasReachedStaysWhoeverGoes) {
    const std::pair<const char*, std::function<void()>> waysToGo[] = {
        {"leaves", [this] { Leave(Ben); }},
        {"is removed", [this] { Ask(Ann, "cmmntrole", {{"fid", Ben}, {"role", -1}}); }},
        {"deletes the account", [this] { Ask(Ben, "unlink"); }},
    };
    for (const auto& [how, go] : waysToGo) {
        Begin("chest");
        Score(Ann, 8);
        Score(Ben, 93);
        go();
        Engine::RunSeconds(1.1);
        const Json chest = Seen(Ann);
        EXPECT_EQ(chest["csc"].Integer(), 101) << "Ben " << how;
        EXPECT_EQ(chest["pchst"][Ann].Print(), R"({"1":true,"2":true})") << "Ben " << how;
    }
}

TEST_F(TeamMatesTest, AnInventedMemberScoresForTheTeamOnlyWhileTheyAreInIt) {
    Begin("chest");
    const auto isBusy = [this](const InventedPlayer& each) {
        return each.WinsPerDay > 30 && each.Luck(run.Id) > 0.2 && !StandInTeams(*server).Of(each.Uid);
    };
    const std::string invented = std::ranges::find_if(InventedPlayer::All(), isBusy)->Uid;
    std::int64_t reached = 0;
    for (const bool isIn : {true, false, true, false}) {
        TeamChanges life(*server, StandInTeams(*server).Require(teamId), Clock::Utc());
        isIn ? life.Enter(invented) : life.Leave(invented);
        life.Team.Plans.clear(); // nobody else comes by themselves
        EXPECT_EQ(Seen(Ann)["csc"].Integer(), reached) << "right after " << (isIn ? "coming" : "going");
        Clock::HoldUtc(Clock::Utc() + 16 * CalendarRow::Hour);
        EXPECT_EQ(Seen(Ann)["csc"].Integer() > reached, isIn);
        reached = Seen(Ann)["csc"].Integer();
    }
}

TEST_F(TeamMatesTest, AtTheEndEachPrizeIsThatOfThePlaceWhereOneStood) {
    for (const char* type : {"chest", "battle"}) {
        Begin(type);
        Score(Ann, 900);
        Score(Ben, 800);
        Score(Cid, 1);
        Clock::HoldUtc(run.TimeEnd + 60);
        EXPECT_EQ(Take(Ann, "place"), 150) << type;
        Leave(Ann);
        EXPECT_EQ(Seen(Ben)["prwrd"][0]["cnt"].Integer(), 100) << type << ": what the device shows";
        EXPECT_EQ(Take(Ben, "place"), 100) << type;
        if (run.Type == "battle") EXPECT_EQ(Take(Ben, "team"), 500);
        Ask(Ben, "unlink");
        EXPECT_EQ(Take(Cid, "place"), 50) << type;
        if (run.Type == "battle") EXPECT_EQ(Take(Cid, "team"), 500);
    }
}

TEST_F(TeamMatesTest, PointsThatAFormerServerHasKeptWithEachPlayerStillCount) {
    Begin("chest");
    Score(Ann, 8);
    Score(Ben, 93);
    Seen(Ann), Seen(Ben);
    Json former = Json::Parse(WriteJson(server->Saved));
    former.MakeMap().Remove("team_points");
    server->Saved = {};
    std::string error;
    ASSERT_TRUE(ReadJson(former.Print(), server->Saved, error)) << error;
    Engine::RunSeconds(1.1);
    EXPECT_EQ(Seen(Ann)["csc"].Integer(), 101);
}

TEST_F(TeamMatesTest, WhoEndedTheEventWhileTheClockWasAheadTakesPartUntilItIsOver) {
    for (const char* type : {"chest", "battle"}) {
        SCOPED_TRACE(type);
        Begin(type);
        Clock::HoldUtc(run.TimeEnd + 60);
        const Json end = Json::Map{{"action", "event_end"}, {"type", type}};
        Ask(Ann, "fllogs2", {{"logs", Json::List{Json::Map{{"req", end}}}}});
        Clock::HoldUtc(run.TimeStart + 120);
        Score(Ann, 8);
        const auto score = [this] { return Seen(Ann)["sc"][Ann].Integer(); };
        EXPECT_EQ(score(), 8);
        Ask(Ann, "cmmnt_event_start", {{"type", type}});
        EXPECT_EQ(score(), 8);
        EXPECT_EQ(score(), 8);
    }
}

TEST_F(TeamMatesTest, WhoDeletesTheAccountNoLongerWaitsToBeLetIn) {
    Begin("chest");
    StandInTeams(*server).Require(teamId).Type = GlobalCommunity::COMMUNITY_TYPE_REQUEST;
    StandInAccount& dan = server->Accounts.Create();
    const std::string uid = dan.Uid;
    dan.Level = 30;
    Ask(uid, "cmmntsndrqst", {{"id", teamId}});
    EXPECT_TRUE(StandInTeams(*server).Require(teamId).Applicants.Has(uid));
    Ask(uid, "unlink");
    EXPECT_FALSE(StandInTeams(*server).Require(teamId).Applicants.Has(uid));
}
