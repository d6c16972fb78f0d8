/*
 * Checks the two events that a team plays together, the chest and the battle, from the states of
 * chests and members to prizes, failed requests and saved games. The constructor puts the player
 * into a team that has joined run 5, and Record writes a record for that run unless told
 * otherwise. Show hands a record to the model alone, while Tell sends it as a server answer, which
 * tests need when the profile or a restart plays a part. Later records add to what earlier ones
 * left, so their order matters.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "net/operations/LevelOperations.h"
#include "net/records/ServerCommunity.h"
#include "profile/UserSettings.h"
#include "social/teams/UserCommunity.h"

namespace {
/// The player, "7", is in team 1 with "20" to "23" and the applicant "24", and has joined run 5 of both
/// events.
class TeamEventTest : public PlayerTest {
protected:
    TeamEventTest() {
        User().Settings->WasCommunityJoinReward = true;
        BaseApiResponse answer;
        answer.GetUser().Community = ServerUserCommunity{.Id = 1, .EventChestId = 5, .EventTeamBattleId = 5};
        ServerCommunity& team = answer.GetGlobal().Community.Make();
        team.Id = 1;
        for (const std::string uid : {"23", "22", "21", "20", "7", "24"}) {
            // "24" has a request instead of a role, so it is in the list of participants without
            // being a member. The order of members in the tests below leaves it out.
            team.Data.Make().Participants[uid] =
                uid == "24" ? CommunityParticipantServerData{.Request = 1, .RequestTTL = Start + 9000}
                            : CommunityParticipantServerData{.Role = 4};
            team.ServerUsers[uid].Info.Make().Uid = uid;
        }
        Game::ServerDataUpdater->Update(answer);
    }

    ~TeamEventTest() override { User().Dispose(); } // its events list the player too

    // The run goes into "sid" and is compared with the run the team has joined, which is 5. The
    // event ends 100 seconds from now. The members may not be empty, as a comma stands before
    // them.
    static std::string Record(const std::string& type, const std::string& members, int run = 5) {
        return R"({")" + type + R"(":{"type":")" + type + R"(","sid":)" + std::to_string(run) + R"(,"etm":)" +
               In(100) + "," + members + "}}";
    }
    /// To the model alone.
    static void Show(const std::string& record) {
        const auto events = ReadJson<ServerCommunityEvents>(record);
        User().Events->Update(&events);
    }
    /// As from the server, and so into the profile too.
    static void Tell(const std::string& record) {
        Receive(R"({"global":{"cmmnt":{"events":)" + record + "}}}");
    }

    // Both getters need an event that exists; without one they follow a null pointer. A test that
    // may lose it asserts first.
    static UserCommunityEventTeamChest& Chest() { return *UserEvents::CommunityEventTeamChest(); }
    static UserCommunityEventTeamBattle& Battle() { return *UserEvents::CommunityEventTeamBattle(); }

    // There are four prizes although only three places win, so that a fourth place has something
    // it could wrongly get.
    const std::string Prizes =
        R"("prwrd":[{"id":1,"cnt":30},{"id":1,"cnt":20},{"id":1,"cnt":10},{"id":1,"cnt":5}])";
    // The one chest is at 10 points, the team has just these 10, and the player's entry for chest
    // 1 is true: it waits to be opened for 50 coins.
    const std::string OneChest =
        R"("th":[10],"crwrd":[[{"id":1,"cnt":50}]],"csc":10,"sc":{"7":10},"pchst":{"7":{"1":true}},)" +
        Prizes;
};
} // namespace

TEST_F(TeamEventTest, EachChestHasItsStatus) {
    // Of the chests at 10, 20 and 30: - out of reach, A available, T taken, B before joining, N needs a
    // point.
    const struct {
        const char *record, *statuses;
    } cases[] = {
        {R"("csc":25)", "NN-"},
        {R"("csc":25,"pchst":{"20":{"1":true}})", "NN-"},
        {R"("csc":25,"pchst":{"7":{"1":false,"2":true,"3":true}})", "TA-"},
        {R"("csc":30,"join_sc":10,"pchst":{"7":{"1":true,"2":true}})", "BA-"},
        {R"("csc":0)", "---"},
    };
    int run = 5;
    for (const auto& [record, statuses] : cases) {
        // A new run number for each case keeps the chests of the case before out of this one.
        Show(Record("chest", std::string(R"("th":[10,20,30],)") + record, run++));
        std::string found;
        // The letter is picked by the number of the status, so the string must follow the order of
        // the enum: 0 is out of reach and 4 needs a point.
        for (const auto& [chest, status] : Chest().GetUserChestsStatus())
            found += "-ATBN"[static_cast<int>(status)];
        EXPECT_EQ(found, statuses) << record;
    }
}

TEST_F(TeamEventTest, MembersStandByPartThenPointsThenUidAndOnlyThreeWinAPrize) {
    // "21" and "7" both have 4 points, and as text "21" comes first, which makes the player third.
    // "23" takes part with 0 points, and "20" has no entry at all and goes last.
    Show(Record("chest", R"("sc":{"23":0,"7":4,"21":4,"22":9},)" + Prizes));
    std::string order;
    for (const EventParticipantData& member : Chest().Participants)
        order += Format("{}:{} ", member.Data->Uid(), static_cast<int>(member.Status));
    EXPECT_EQ(order, "22:0 21:0 7:0 23:1 20:2 ");
    EXPECT_TRUE(Chest().CanTakePlaceReward());

    // With 5 points "23" moves up to second and the player falls to fourth, where nothing is won.
    Show(Record("chest", R"("sc":{"23":5,"7":4,"21":4,"22":9})"));
    EXPECT_FALSE(Chest().CanTakePlaceReward());
}

TEST_F(TeamEventTest, TheLockOfThisRunShutsOutOrWarns) {
    Show(Record("chest", OneChest));
    // The key is a run and a flag: 0 shuts the player out and 1 only warns about leaving. Run 4 is
    // not this run, 55 merely begins with a 5, and a key of three parts is ignored.
    const struct {
        const char* key;
        bool isLocked, warns;
    } cases[] = {{"", false, false},    {"5:0", true, false},   {"5:1", false, true},
                 {"4:0", false, false}, {"55:0", false, false}, {"5:0:0", false, false}};
    for (const auto& [key, isLocked, warns] : cases) {
        User().Community->EventLockChest = key;
        // One lock closes both the chests and the prize for the place, so they are checked
        // together.
        EXPECT_EQ(Chest().HaveChestsToOpen(), !isLocked) << key;
        EXPECT_EQ(Chest().CanTakePlaceReward(), !isLocked) << key;
        EXPECT_EQ(Chest().NeedCommunityExitAttention(), warns) << key;
    }
}

TEST_F(TeamEventTest, AnOpenedChestStaysOpenWhenTheServerHasNotHeardOfIt) {
    Tell(Record("chest", OneChest));
    const int coins = Count(Coins);
    EXPECT_TRUE(Chest().TakeChestReward(1).IsResolved());
    EXPECT_FALSE(Chest().HaveChestsToOpen());

    // The same record comes again with chest 1 still marked true. What the player opened must win
    // over it, or the 50 coins could be had twice.
    Tell(Record("chest", OneChest));
    EXPECT_FALSE(Chest().HaveChestsToOpen());
    EXPECT_TRUE(Chest().TakeChestReward(1).IsRejected());
    EXPECT_EQ(Count(Coins), coins + 50);
}

TEST_F(TeamEventTest, TheChestDoesNotEndWhileItsPrizeHasFailed) {
    // Only "online" has an answer, so the request for the prize fails once the 100 seconds are
    // over. The event then stays NotEnded and keeps its icon, since that is the way to try again.
    server->Answers["online"] = "{}";
    Tell(Record("chest", OneChest));
    Pass(100);
    EXPECT_TRUE(Chest().GetEventEndRewards().IsRejected());
    EXPECT_TRUE(Chest().IsNotEnded() && Chest().NeedShowIcon());

    server->Answers["cmmnt_event_reward"] = "{}";
    // The click asks for the prize again, and now that it is answered the event may end.
    Chest().OnIconClick({});
    EXPECT_TRUE(Chest().IsEnded());

    // Run 6 is not the run the player joined, so it waits to be started, and no points come over
    // from run 5.
    Tell(Record("chest", R"("csc":0)", 6));
    EXPECT_EQ(Chest().State, EventState::NotStarted);
    EXPECT_EQ(Chest().Score(), 0);
}

TEST_F(TeamEventTest, TeamsAreRankedAndOnlyMembersWithPointsShareTheirPrize) {
    Show(Record(
        "battle",
        R"("sc":{"7":0},"room":{"trwrd":[{"id":1,"cnt":9},{"id":1,"cnt":8}],"sc":{"2":5,"1":5,"3":7,"4":99},
                             "cmmnts":{"1":{"id":1},"2":{"id":2},"3":{"id":3}}},)" +
            Prizes));
    for (const auto& [team, place] : {std::pair{3, 1}, {1, 2}, {2, 3}, {4, 0}})
        EXPECT_EQ(Battle().GetPlaceForCommunity(team), place) << team;
    // Two prizes are listed and team 2 is third. The player's team is second, but with 0 points
    // the player has no share in it.
    EXPECT_FALSE(Battle().GetRewardForCommunity(2, false));
    EXPECT_FALSE(Battle().HaveAnyRewardToTake());

    // This record has no room, so the place and the prize of 8 come from the one before. The
    // player's own prize is marked as taken, which leaves the team's as the only one due.
    Show(Record("battle", R"("sc":{"7":1},"prwrd_take":{"7":true})"));
    EXPECT_EQ(Battle().TeamReward()->Count, 8);
    EXPECT_TRUE(Battle().IsTeamRewardDue() && !Battle().IsOwnRewardDue());
}

TEST_F(TeamEventTest, ACopyOfAnEventKnowsWhatItsOriginalKnows) {
    Show(Record("chest", R"("th":[5,50],"csc":9,"sc":{"7":4,"20":5},"pchst":{"7":{"1":true}})"));
    Show(Record("battle",
                R"("sc":{"7":4},"room":{"trwrd":[{"id":1,"cnt":9}],"sc":{"1":4},"cmmnts":{"1":{"id":1}}})"));
    // The copies start out empty and learn everything through UpdateByEvent. The player's 4 points
    // against the 5 of "20" make place 2, so the scores have to come along as well as the chests.
    const auto chest = Make<UserCommunityEventTeamChest>();
    const auto battle = Make<UserCommunityEventTeamBattle>();
    chest->UpdateByEvent(UserEvents::CommunityEventTeamChest());
    battle->UpdateByEvent(UserEvents::CommunityEventTeamBattle());
    EXPECT_TRUE(chest->IsStartedAndInited() && chest->HaveChestsToOpen());
    EXPECT_EQ(chest->GetPlaceForParticipant("7"), 2);
    EXPECT_TRUE(battle->IsTeamRewardDue());
}

TEST_F(TeamEventTest, AWinCountsOnlyWhileTheEventRuns) {
    Tell(Record("chest", R"("th":[10],"sc":{"7":0})"));
    Tell(Record("battle", R"("sc":{"7":0})"));
    // The first win comes while the events run and brings both to 1. The second comes after their
    // 100 seconds and must leave them there.
    for (const int seconds : {0, 100}) {
        Pass(seconds);
        LevelEndOperation::Request win;
        // Read anew for each win, because the first one may have moved the player on.
        win.Level = User().Level();
        win.Result = static_cast<int>(GameResult::WIN);
        win.X = 1;
        EXPECT_TRUE(SendAndApply(LevelEndOperation(win)).IsResolved());
        EXPECT_EQ(Chest().Score(), 1);
        EXPECT_EQ(Battle().Score(), 1);
    }
}

TEST_F(TeamEventTest, NewsOfOneMemberOrANewNameTakesNothingFromTheSavedTeam) {
    Tell(Record("chest", R"("th":[10],"sc":{"7":3,"20":5})"));
    // The list of members names three, but user data comes only for "25"; the other two must be
    // kept from what was known. The next answer has only a name and must leave all three in place.
    Receive(R"({"global":{"cmmnt":{"id":1,"users":{"25":{"info":{"uid":"25"}}},
        "data":{"prtusers":{"7":{"p":4},"20":{"p":4},"25":{"p":4}}}}}})");
    Receive(R"({"global":{"cmmnt":{"id":1,"data":{"nm":"Ladles"}}}})");
    Give(Coins, 1); // which saves the game
    // The restart comes at the end of the first pass, so the second pass reads what was saved.
    for (const char* when : {"at once", "after a restart"}) {
        EXPECT_EQ(UserCommunity::OwnTeam()->Name, "Ladles") << when;
        EXPECT_EQ(UserCommunity::OwnTeam()->Participants.size(), 3u) << when;
        ASSERT_TRUE(UserEvents::CommunityEventTeamChest()) << when;
        EXPECT_EQ(Chest().Score(), 3) << when;
        Restart();
    }
}
