/*
 * Feeds made-up server answers for races, cups and leagues to a player's game and checks the
 * places, prizes, losses and endings that follow. Tell builds one answer that both schedules a run
 * and carries its record, while RoomWith fills in the room whose scores decide the player's place.
 * A test scripts server->Answers before the step that needs them, then moves the clock or ends the
 * event, and reads server->Sent for the requests that left. Reading Sent also empties it, so a
 * bare call marks where the counting begins.
 */
#include "PlayerTest.h"
#include "UnheardErrors.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventMidnightRace.h"
#include "foundation/Format.h"
#include "net/records/BaseApiResponse.h"
#include "profile/RewardScreens.h"

namespace {
class CompetitionsTest : public PlayerTest {
protected:
    /// A run of an hour, and the event's record with these members.
    static void Tell(const char* family, const std::string& type, const std::string& members) {
        // The type is written twice, as the scheduled item's type and as the key of the record,
        // because the run and the record must meet in one event. The run begins at 1 and ends at
        // Start + 3600, so it is already open at Start.
        Receive(R"({"global":{")" + std::string(family) + R"(":{"schedule":[{"id":3,"need_lvl":1,"type":")" +
                type + R"(","stime":1,"etime":)" + std::to_string(Start + 3600) + R"(}],")" + type +
                R"(":{)" + members + "}}}}");
    }
    /// The player is "7"; "a", "b" and "c" have scored before, in this order.
    static std::string RoomWith(const std::string& scores) {
        // "last" settles equal scores: with 10 points for all four, the player comes fourth
        // because 4 is the highest value. The text has no outer braces, so a test can append
        // members that begin with a comma.
        return R"("id":5,"users":{"data":{"a":{},"b":{},"c":{},"7":{}}},"room":{"etm":)" +
               std::to_string(Start + 3600) + R"(,"last":{"a":1,"b":2,"c":3,"7":4},"sc":{)" + scores + "}}";
    }
    // Each prize's count equals its place, so the count alone tells which place was paid. The keys
    // are out of order on purpose: taking prizes by position would give 3 for the first place.
    static inline const std::string ThreePrizes =
        R"(,"reward":{"3":[{"id":1,"cnt":3}],"1":[{"id":1,"cnt":1}],"2":[{"id":1,"cnt":2}]})";
};
} // namespace

// Three prizes and 10 points needed make the cases. At 10, 10, 9 one prize is left and the race
// goes on. When the player brings the third 10 they have a prize, when "c" does none is left, and
// when all four have 10 the player is fourth and gets nothing.
TEST_F(CompetitionsTest, ARaceIsCompletedWhenThePlayerHasAPrizeOrNoneIsLeft) {
    const struct {
        const char* scores;
        bool canTake, isCompleted;
    } cases[] = {{"", false, false},
                 {R"("a":10,"b":10,"c":9,"7":9)", false, false},
                 {R"("a":10,"b":10,"c":9,"7":10)", true, true},
                 {R"("a":10,"b":10,"c":10,"7":9)", false, true},
                 {R"("a":10,"b":10,"c":10,"7":10)", false, true}};
    for (const auto& [scores, canTake, isCompleted] : cases) {
        // The record with id 0 comes before each case's own, so that a case does not follow
        // straight on the joined room of the case before.
        Tell("race", "tip", R"("id":0)");
        Tell("race", "tip", RoomWith(scores) + ThreePrizes + R"(,"need_score":10)");
        const UserRaceBase& race = *GlobalRaces::CurrentRace();
        EXPECT_EQ(std::pair(race.CanTakeReward(), race.IsCompleted()), std::pair(canTake, isCompleted))
            << scores;
    }
}

TEST_F(CompetitionsTest, ALostStageLeadsToACooldownOnlyWhileThereIsTimeForIt) {
    server->Answers["race_end"] = R"({"global":{"race":{"midnight":{"id":-1}}}})";
    // The run has 3600 seconds left, so a cooldown of 3600 just fits and the lost race stays to
    // rest. One second more does not fit, and the race is ended through the answer above.
    for (const auto& [cooldown, restsAfterwards] : {std::pair(3601, false), std::pair(3600, true)}) {
        Tell("race", "midnight",
             RoomWith(R"("a":5,"7":2)") + Format(R"(,"need_score":5,"cooldown":{})", cooldown));
        ASSERT_TRUE(GlobalRaces::CurrentRace()->EndEvent(true).IsResolved());
        // The race is looked up again because an answer with id -1 can put a new object in the
        // place of the old one.
        const auto& race = *GlobalRaces::CurrentRace<UserEventMidnightRace>();
        EXPECT_EQ(std::pair(race.IsLose(), race.IsInited()), std::pair(restsAfterwards, restsAfterwards));
    }
}

TEST_F(CompetitionsTest, ACooldownThatHasOutlastedItsRaceEndsItOnce) {
    server->Answers = {{"online", "{}"}, {"race_end", R"({"global":{"race":{"picnic":{"id":-1}}}})"}};
    Tell("race", "picnic", RoomWith(R"("a":3,"7":0)") + R"(,"cooldown":900,"cdt":)" + In(900));
    // With the races disposed, nothing is there to notice the end of the cooldown at 900 or of the
    // run at 3600. The update from the profile then brings back a race whose both times are
    // already past.
    Game::Global->Races->Dispose();
    Pass(4000);
    Game::Global->Update(Profile().Global.Get(), false);
    server->Sent();
    Pass(1);
    EXPECT_EQ(server->Sent(), "online race_set_no_reinit race_end local_save_global");
    EXPECT_FALSE(GlobalRaces::CurrentRace());
}

TEST_F(CompetitionsTest, ACooldownsEndIsToldAgainWhenTheServerFailsButNotWhenItRefuses) {
    server->Answers = {{"online", "{}"}};
    Tell("race", "picnic", RoomWith(R"("a":3,"7":0)") + R"(,"cooldown":900,"cdt":)" + In(900));
    Pass(4000);
    // Empties the list of requests, lets 11 seconds run and tells whether race_end was among what
    // was sent in them.
    const auto asks = [&] {
        server->Sent();
        Engine::RunSeconds(11);
        return server->Sent().find("race_end") != std::string::npos;
    };
    // Nothing is scripted for race_end yet, so the first request fails and is due again. The
    // second one meets the refusal "busy", which counts as an answer, and so the third stretch of
    // 11 seconds stays silent.
    EXPECT_TRUE(asks());
    server->Answers["race_end"] = R"({"error":"busy"})";
    UnheardErrors::Expect("busy");
    EXPECT_TRUE(asks());
    EXPECT_FALSE(asks());
}

TEST_F(CompetitionsTest, ARefusedEndLeavesTheRaceAsItWas) {
    server->Answers["race_end"] = R"({"error":"busy"})";
    Tell("race", "midnight", RoomWith(R"("a":5,"7":2)") + R"(,"need_score":5,"cooldown":60)");
    auto& race = *GlobalRaces::CurrentRace<UserEventMidnightRace>();
    EXPECT_TRUE(race.EndEvent(true).IsRejected());
    // The reference from before the call is still used here: a refusal must change neither the
    // object nor its room, where the player has 2 points.
    EXPECT_EQ(std::tuple(race.IsInited(), race.IsLose(), race.Room.Scores()), std::tuple(true, false, 2));
}

TEST_F(CompetitionsTest, ACupPaysByPlaceFromTheServersPrizesOrElseTheConfigured) {
    Tell("cups", "king", RoomWith(R"("a":4,"7":2)"));
    const Keep<UserCupBase> cup = Game::Global->Cups->HasActiveCup();
    // The player is second, and this record brings no prizes, so the 250 comes from the
    // configuration.
    EXPECT_EQ(cup->CurrentReward().at(0).Count, 250);
    // This record has prizes but no room. The place stays second from the record before, and the
    // same cup object now pays 2.
    Tell("cups", "king", R"("id":5)" + ThreePrizes);
    EXPECT_EQ(cup->CurrentReward().at(0).Count, 2);
    EXPECT_TRUE(cup->RewardFor(4).empty());

    server->Sent();
    cup->End();
    EXPECT_EQ(server->Sent(), "") << "it still runs";
}

TEST_F(CompetitionsTest, ALeagueLevelThatIsUnknownIsShiftedOnce) {
    const auto league = Make<GlobalLeague>();
    // The cases build on each other in one league. Level 0 or none at all keeps what was there,
    // and the unknown 777 becomes 9777; the last case shows that 9777 is not shifted a second
    // time.
    for (const auto& [json, level] :
         {std::pair(R"({"lvl":12})", 12), {R"({"lvl":0})", 12}, {R"({"lvl":777})", 9777}, {"{}", 9777}}) {
        league->Update(ReadJson<ServerLeague>(json), false);
        EXPECT_EQ(league->NextLevelId, level);
    }
}

TEST_F(CompetitionsTest, WhoJoinsTooLateReadsThatTheTimeIsUp) {
    UnheardErrors::Expect("No");
    std::string told;
    const auto words = RewardScreens::DropText.AnswerInstead([&](const std::string& text) { told = text; });
    server->Answers = {{"race_init", R"({"error":"No"})"}, {"cup_init", R"({"error":"No"})"}};
    Tell("race", "tip", R"("id":0)");
    Tell("cups", "king", R"("id":0)");
    // Both requests are refused with the same "No", so only the time left chooses the text. The
    // first round has the whole hour, the second just one second after Pass(3599).
    for (const char* text : {"team_request_failed", "time_end"}) {
        Game::Global->Races->All.Get("tip")->StartEvent();
        // The exchange empties the text, so that a call which says nothing cannot pass on the
        // words of the call before.
        EXPECT_EQ(std::exchange(told, ""), Game::Localize(text));
        Game::Global->Cups->All.Get("king")->StartEvent();
        EXPECT_EQ(std::exchange(told, ""), Game::Localize(text));
        Pass(3599);
    }
}
