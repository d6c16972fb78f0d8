/*
 * Checks the records that hold server answers and player profiles: JSON goes in and comes out
 * without loss, copies are independent, and items, lives, leagues, races and offers follow their
 * rules. A typical test reads a record from a short text, calls a method and compares the text
 * written afterwards. The fixture loads a small config, on which the item and state tests rely,
 * and makes the player's uid "7"; that is why his own part stands under key 7 in serv and in the
 * race's scores.
 */
#include "config/ConfigTest.h"
#include "config/items/Items.h"
#include "core/CurrentPlayer.h"
#include "engine/data/Holds.h"
#include "engine/time/Clock.h"
#include "net/records/ServerGameTasks.h"
#include "net/records/ServerOffers.h"

namespace {
class ServerRecords : public ConfigTest {
protected:
    ServerRecords() { LoadSmall(); }

    const decltype(CurrentUid)::StandIn _player{CurrentUid, [] { return "7"; }};
};

/// Every key is known, and comes back with its value.
template <class Record>
void ExpectToSurvive(std::string_view text) {
    // Holds looks for everything of text in what was written; keys that are written in addition do
    // no harm.
    EXPECT_TRUE(Holds(Json::Parse(WriteJson(ReadJson<Record>(text, {.strict = true}))), text));
}
} // namespace

// The values must be such as get written at all: is_local is true here, because false would be
// left out, as WriteOnlyWhatTheyHold shows. A key that is added to a record but not to its text
// here stays untested.
TEST_F(ServerRecords, KnowTheKeysOfAnAnswer) {
    ExpectToSurvive<BaseApiResponse>(
        R"({"error":"e","warn":"w","fv":"1.2.3","tm":5,"ssk":0,"fstssk":2,"is_local":true,
      "c_items":{"1":{"c":-2,"r":0}},"profile_changed":false,"remote_profile":{"uid":"1","auth_key":"k","level":2,
      "fn":"A","rt":3,"exp":4,"avatar":"a","money":5},"sync":true,"events":{"e":{"x":1}},"tester":true,
      "reset_moves":false,"debug_console":true,"users":{"8":{"royal_score":3}},"responses":[{"tm":1}],
      "drop":[{"action":"a","drop":[{"id":1,"cnt":2}],"hide":true,"add":true}],"message":"m","message_key":"k",
      "gdpr":true,"show_adv":{"id":1,"aid":0},"payment":[],"meta_payments":{"p":{"meta":{"bank_id":1}}},
      "serv":{"7":{"actions":{"1":{"type":"sp"}},"drop":[],"profile":{},"global":{},"msg":[{"action":"x"}]}},
      "admin":{"level_result":false},"profiles":{"a":{"uid":"1"}},"need_grp":2,"user_state":"fan",
      "lastGashaponJackpot":{"tm":1,"nick":"n","avatar":"a"}})");
}

TEST_F(ServerRecords, KnowTheKeysOfAPlayer) {
    ExpectToSurvive<ServerUser>(
        R"({"crash_log":true,"info":{"uid":"7","register":false,"avatar_id":1,"frame_id":2,
      "fn":"A","ln":"","in_app_pref":"p","grp":1,"rt":2,"golden_name":3,"regtm":4,"level_end_try_1":1,
      "cmmnt_items_request_add_21":2,"cmmnt_items_request_get_21":3,"cmmnt_items_request_add_81":4,"cllsuse_2":5,
      "cllsuse_3":6,"locations_end":7,"league_all_score":8,"league_max_score":9,"league_place_1":10,"league_score":0},
      "bank":{"b_weight":1,"b_weight_sum":2,"pay_count":3,"level_last_pay":4},"bank_pos":{"a":{}},
      "real_bank_pos":{"a":1},"shop":{"1":{}},"bank_packs":{"1":{"2":[]}},"items":{"1":0},
      "locations":{"current":1,"locs":{"1":{"q":[1],"finished":true}}},"advert_data":{"buy_moves":0},
      "adverts":{"1":{"tm":1,"cnt":2,"type":"reward","partners":[{"id":1,"partner":"p","available":true,
      "reward":{"items":[],"transl_key":"k","transl_args":["a"]}}]}},"time_rewards":{"time_rewards":{"a":1}},
      "level_data":{"level_id":1,"level_played":2,"sec_level_id":3,"h_sec_level_id":4,"stm":5,"wc":6,"wc_try":7,
      "started":true,"mv":0,"last_dif":0,"simpl":1.5,"delta":[[0.5],[]],"lwcnt":1,"lwcnt_tm":2,"lvl_win_streak":3,
      "lvl_loose_streak":4,"wr2":true,"tm_start":5,"tcs":6,"h_tcs":7,"h_add_min":8,"add_min":9,"out_wr":0.5,"need_wr":1},
      "sett":{"a":[1]},"tester":true,"adv_partners":{"p":{"k":"v"}},"bonus":{"p":1,"ttl":0},"reg_tm":1,
      "lives":{"tmempty":1,"add":2,"u":["8"],"max":5,"tm":1800},"cmmnt":{"id":1,"tm":2,"retm_item":{"3":4},
      "invites":[{"cid":1,"ttl":2}],"channels":{"name":"n","db":"d","pool":"p"},"event_chest":1,
      "event_lock_chest":"1:0","event_battle":2},"cntc":[{"user":{},"cmmnt":{"id":1}}],"channels":{"a":{"name":"n"}},
      "friends":[],"friends_data":{"8":{}},"royal_score":1,"league":{"royal_score":0},"new_events":{"1":{"ver":"v"}},
      "server":{},"win":{"sp":{"Item1":1,"Item2":true}},"return_reward":[{"tm":0,"reward":[]}],
      "mrthn":{"user_reward":[],"other_reward":[[]],"point":1,"x":2,"last_tm":0},"last_action_tm":1,"rate_us":true,
      "user_state":{"state":"s","dif":1,"dif_local":0,"iq_koef":2,"EffectiveIqWinRateKoef":2},"card_col":{"op":{"1":true}}})");
    ExpectToSurvive<ServerGameTasks>(R"({"etm":1,"tasks":{"1":{"id":1,"need_cnt":2,"cnt":1,"rwrd":[]}}})");
}

// An empty value, such as that of tip, tests its own key and nothing below it; inner keys are
// tested where they are spelled out, as in midnight.
TEST_F(ServerRecords, KnowTheKeysOfEventsAndTeams) {
    ExpectToSurvive<ServerGlobalData>(
        R"({"cmmntlist":{"1":{"id":1,"cnt":2,"img":0,"nm":"n","tp":1,"ind":3}},"cmmnts":{},
      "schedule":[{"id":1,"stime":2,"etime":3,"type":"t","loc":4,"lvl":5,"need_lvl":6,"min_ver":"1","pos":7,
      "pos_moves":8,"init_reward":{"id":1,"cnt":1}}],
      "leagues":{"schedule":[],"royal":{"id":1,"type":"royal","channels":{},"room":{"sid":1,"stm":2,"etm":3,"sc":{"7":0},
      "last":{"7":1}},"round":1,"round_diff":0,"need_resed_round_grp":2,"lvl":3,"lvl_stack":{"3":1},"users":{},"reward":{"1":[]}}},
      "rating":{"users_world":{"from":1,"to":2,"data":{"7":{"place":1,"info":{}}},"cmmntlist":{}},"users_country":{},
      "cmmnt_world":{"data":{"1":{"place":0,"score":0,"nm":"n"}}},"cmmnt_country":{}},"cups":{"king":{"win":true,"reward":{}}},
      "race":{"delivery":{"reward":{},"need_score":1},"tip":{},"mouse":{"id":1},"picnic":{},"midnight":{"cooldown":1,
      "players":2,"all_rewards":{},"cdt":0,"sh_end":true,"reinit":false}},"contests":{"weekly":{"reward":{}}},
      "pass":{"cafe":{"etime":1,"cr":{"0":true},"cpr":{},"trh":{"need":[1]},"p":true,"c":0,"e":false}},
      "hunger":{"schedule":[{"players":1,"pause":2,"reward":[],"steps":3,"settings":{"min_reward":1,"max_reward":2,
      "return_prc":3,"random_step":4,"round_time":5}}],"fire":{"rwrd":[],"max_players":1,"players":2,"pause":3,
      "next_round":4,"ns":5,"cs":6,"lose":true,"end":true,"close":true,"min_reward":1,"max_reward":2,"return_prc":3,
      "random_step":4,"end_round_time":5,"cur_reward":6,"lvl_saved":7}},
      "temple":{"caribbean":{"type":"t","fields":[{"rwrd":[],"size":[1,2]}],"start_pickaxe":0,"local":{"picks":1,
      "fields":[{"it":[{"x":1,"y":2,"r":3,"i":4,"t":true}],"oc":[1],"w":1,"h":2,"rwrd":[]}]}}},
      "cmmnt":{"id":1,"error":2,"lid":"l","users":{},"order":[1],"channels":{},"data":{"nm":"n","dsc":"","tp":1,"img":2,
      "lng":"en","lvl":3,"cnt":4,"act":5,"prtusers":{"7":{"p":1,"r":2,"r_ttl":3,"help_cnt":4}}},
      "gifts":{"cafe":{"8":{"etm":1,"data":{"7":1}}}},"newmsg":{"src":"7","IsSystemMessage":false,"IsUserMessage":true},
      "chat":[{"tm":1,"txt":"t","type":2,"uid":"a","uid2":"b","role":1,"role2":2,"IsSystemMessage":true}],"fixmsg":{},
      "newcntc":{},"notif":[{"d":["a"],"f":["8"],"i":1,"ttl":2,"idx":0}],"newnotif":[],"updatenotif":{},"invites":[],
      "requests":{"8":{"1":{"requestId":1,"stm":2,"etm":3,"item":4,"cnt":5,"end":0,"data":{"7":1}}}},
      "events":{"chest":{"sid":1,"type":"chest","stm":2,"etm":3,"end":false,"need_lvl":4,"th":[1],"prwrd":[],"crwrd":[[]],
      "sc":{},"csc":0,"pchst":{"7":{"1":true}},"prwrd_take":{},"join_sc":0},"battle":{"prwrd":[],"sc":{},"csc":1,
      "trwrd_take":{},"prwrd_take":{},"channels":{},"room":{"trwrd":[],"sc":{"1":2},"cmmnts":{}}}}}})");
}

TEST_F(ServerRecords, KnowTheKeysOfOffers) {
    ExpectToSurvive<ServerOfferFirstAid>(
        R"({"id":1,"type":"fa","tm":2,"ttl":3,"stm":4,"slevel":5,"transl":"t","reset":true,
      "init_reward":{"id":1},"init":false,"pos":1,"old_pos":2,"sale":"s","items":[],"buy_limit":0,"money_limit":3,"pos2":4,"items2":[]})");
    ExpectToSurvive<ServerOfferOneTime>(R"({"pre_boost":1,"col_boost":2,"money_limit":3,"closed":true})");
    ExpectToSurvive<ServerOfferNoAds>(
        R"({"freq":1,"day_show":2,"end_levels":3,"lvl_cnt":0,"pos":4,"pos2":5})");
    ExpectToSurvive<ServerOfferLadder>(
        R"({"th":{"1":{"items":[],"pos":1,"drop":2}},"return_idx":1,"availible_item_id":0})");
    ExpectToSurvive<ServerOfferMoneyBox>(
        R"({"cnt":1,"show":true,"pos":2,"item":3,"th":{"cnt":4},"tsk":{"1":{"cnt":5}}})");
    ExpectToSurvive<ServerOfferCollect>(
        R"({"c":0,"target_chip":1,"thrs":{"1":{"need":1,"needs":{"1":2},"reward":[],"t":true,"pay":0}}})");
    ExpectToSurvive<ServerOfferInviteFriends>(
        R"({"rits":[],"fits":[],"need":1,"prg":0,"new_friends":["8"],"pneed":2,"hide_noads":true})");
    ExpectToSurvive<ServerOfferTeam>(R"({"bank":{"1":{"pos":1,"buy_limit":2,"team_item":3}}})");
}

TEST_F(ServerRecords, WriteOnlyWhatTheyHold) {
    const auto again = [](const char* text) { return WriteJson(ReadJson<BaseApiResponse>(text)); };
    // Without strict, the unknown key is skipped. Null leaves nothing to write, and neither does
    // false for is_local.
    EXPECT_EQ(again(R"({"tm":5,"is_local":false,"user":null,"drop":null,"what":1})"), R"({"tm":5})");
    // The text "1" counts as true and the number 2 as false, and this false is written, unlike
    // that of is_local.
    EXPECT_EQ(again(R"({"tester":"1","gdpr":2})"), R"({"tester":true,"gdpr":false})");
    // The spaces at the end of the name go, the one in front stays.
    EXPECT_EQ(again(R"({"global":{"cmmnts":{"1":{"nm":" Jam  "}}}})"),
              R"({"global":{"cmmnts":{"1":{"nm":" Jam"}}}})");
    EXPECT_EQ(WriteJson(ServerOfferMoneyBox()), R"({"pos":null,"item":null,"th":null,"tsk":null})");
    // The text for logs puts null in place of adverts and global, so it cannot be read back as the
    // same record.
    EXPECT_EQ(WriteJsonForLogs(ReadJson<BaseApiResponse>(R"({"user":{"adverts":{"1":{}}},"global":{}})")),
              R"({"user":{"adverts":null},"global":null})");
}

TEST_F(ServerRecords, AreValues) {
    auto profile =
        ReadJson<BaseApiResponse>(R"({"user":{"friends":[],"server":{"profile":{"items":{"1":5}}}}})");
    BaseApiResponse copy = profile;
    copy.GetRemote().Profile->Items->AddItem(1, 1);
    EXPECT_EQ(profile.GetRemote().Profile->Items->GetCount(1), 5);
    // An empty list is present, an absent one is not: friends was [], and the text said nothing of
    // Notices. Going through the absent Global throws instead of yielding an empty value.
    EXPECT_TRUE(copy.User->FriendsUids);
    EXPECT_FALSE(copy.User->Notices);
    EXPECT_THROW((void)copy.Global->Races, std::out_of_range);

    // The source lies inside the value it replaces, so it has to be taken out before the old user
    // is destroyed. Friends and server go with the old one.
    profile.User = profile.GetRemote().Profile; // a record is replaced by a part of itself
    EXPECT_EQ(WriteJson(profile), R"({"user":{"items":{"1":5}}})");
}

TEST_F(ServerRecords, OldProfilesKeepTheirOffers) {
    auto profile = ReadJson<BaseApiResponse>(R"({"serv":{"7":{"actions":{"3":{"type":"sp"}}}}})");
    // The offers came under serv, in an answer without a user; after GetRemote they are found in
    // User->RemoteData, where the next check looks.
    ASSERT_TRUE(profile.GetRemote().GetOfferByType("sp"));
    EXPECT_EQ(profile.User->RemoteData->Offers.Count(), 1u);
}

TEST_F(ServerRecords, OffersMayHaveEmptyListsForEmptyMaps) {
    // An empty list given for a map, such as thrs, needs or tsk, becomes an empty map, inside an
    // entry as well. Real lists stay lists, init_reward becomes null, and a list in place of the
    // whole offer is left as it is.
    const struct {
        const char *from, *to;
    } cases[] = {
        {R"({"thrs":[],"items":[]})", R"({"thrs":{},"items":[]})"},
        {R"({"thrs":{"1":{"needs":[],"reward":[]}}})", R"({"thrs":{"1":{"needs":{},"reward":[]}}})"},
        {R"({"th":{"1":[],"2":{"pos":3}},"tsk":[]})", R"({"th":{"1":{},"2":{"pos":3}},"tsk":{}})"},
        {R"({"bank":[],"init_reward":[]})", R"({"bank":{},"init_reward":null})"},
        {R"([])", R"([])"},
    };
    for (const auto& [from, to] : cases) {
        const auto server = ReadJson<ServerServer>(R"({"actions":{"7":)" + std::string(from) + "}}");
        EXPECT_EQ(server.Offers.Get(7).Print(), to);
    }
}

TEST_F(ServerRecords, ItemsAreTakenAllOrNothing) {
    ServerItems items{{1, 5}, {6, Now + 2000}};
    // Equal ids in one request are added up: 3 and 3 are more than the 5 in stock, so the call
    // fails and takes nothing. Otherwise the later 3 and 2 could not succeed.
    EXPECT_FALSE(items.RemoveItems({{{1, 3}, {1, 3}}}));
    // One of item 8 is worth 1800 seconds of item 6, whose value is an end time: Now + 2000
    // becomes Now + 200.
    EXPECT_TRUE(items.RemoveItem(8, 1));
    EXPECT_TRUE(items.RemoveItems({{{1, 3}, {1, 2}}}));
    EXPECT_EQ(WriteJson(items), R"({"1":0,"6":100200})");
    // Changes come in the order in which the items were touched, 6 before 1, and the refused
    // request has left no trace.
    EXPECT_EQ(WriteJson(items.TakeChanges()), R"({"6":-1800,"1":-5})");
}

TEST_F(ServerRecords, TimedItemsRunOnAfterTheYear2038) {
    constexpr std::int64_t Late = 4'000'000'000;
    Clock::HoldUtc(Late);
    GameTime::MarkNotActual();
    ServerItems items{{6, Late + 100}, {1, 2'000'000'000}};
    items.AddItem(8, 1);
    // The time is added to an end that was still ahead, not to the present: Late + 100 + 1800.
    EXPECT_EQ(items.GetCount(6), Late + 1900);
    EXPECT_EQ(ReadJson<ServerItems>(WriteJson(items)).GetCount(6), Late + 1900);
    // The sum would be 4000000000, so the count stops at the top of int instead of wrapping round.
    items.AddItem(1, 2'000'000'000);
    EXPECT_EQ(items.GetCount(1), std::numeric_limits<int>::max())
        << "what is counted has the range of prices";
    GameTime::UpdateFromServer(Late);
    EXPECT_EQ(GameTime::ServerTime(), Late);
}

TEST_F(ServerRecords, OthersAreWrittenAsTheyAreKnownLast) {
    ServerUser user;
    // Two such maps differ in the uid alone. Their size and content are the same, so a writer that
    // reused its former text on those grounds would be found out.
    const auto known = [](const char* uid) {
        return MaybeMap<std::string, Maybe<ServerUser>>(
            {{uid, Maybe<ServerUser>(ServerUser{.RegisterTime = 5})}});
    };
    user.FriendsData = known("7");
    const ServerUser copy = user;
    const std::string before = WriteJson(user);
    EXPECT_EQ(WriteJson(copy), before);
    EXPECT_EQ(WriteJson(ReadJson<ServerUser>(before)), before);
    user.FriendsData = known("8");
    EXPECT_NE(WriteJson(user), before);
    EXPECT_EQ(WriteJson(copy), before);
    EXPECT_EQ(WriteJson(ServerUser()).find("friends_data"), std::string::npos);
}

TEST_F(ServerRecords, LivesComeBackWithTime) {
    const ServerItems none, upgraded{{7, Now}};
    ServerLiveInfo lives{.TimeWhenEmpty = Now - 3600};
    // 3600 seconds at 1800 a life are 2 lives; taking one moves TimeWhenEmpty forward by 1800.
    EXPECT_EQ(lives.Count(none), 2);
    lives.Remove(none, 1);
    EXPECT_EQ(lives.TimeWhenEmpty, Now - 1800);
    // One life is left and 2 are taken: the time stops at Now, and no debt is kept.
    lives.Remove(none, 2);
    EXPECT_EQ(lives.TimeWhenEmpty, Now);

    lives = {.Bonus = 2};
    EXPECT_EQ(lives.Count(upgraded), 8);
    // A record without a time counts as full. Five lives and the 2 of Bonus make 7, and taking 3
    // leaves 4.
    lives.Remove(none, 3);
    EXPECT_EQ(lives.Count(none) + lives.Bonus, 4);

    lives = {.TimeWhenEmpty = Now + 900}; // the clock was set back a little
    EXPECT_EQ(lives.Count(none), 0);
    lives.AddFull(none);
    EXPECT_EQ(lives.Count(none), 5);
}

TEST_F(ServerRecords, LivesThatWereLostByAWrongClockDoNotStayAwayForDays) {
    const ServerItems none;
    ServerLiveInfo lives;
    // By a clock one day ahead, 4 remaining lives would mean a TimeWhenEmpty of Now + 79200, and
    // no life for 22 hours. The loss has to cost one life, whatever that clock said.
    lives.Remove(none, 1, Now + 86400); // an attempt that was cut off, and is told when the clock is right
    EXPECT_EQ(lives.Count(none), 4);
    // A whole day ahead counts as full, whereas Now + 900 in the test above counts as 0. The limit
    // between the two is not pinned down here.
    lives.TimeWhenEmpty = Now + 86400;
    EXPECT_EQ(lives.Count(none), 5);
    lives.Remove(none, 1);
    EXPECT_EQ(lives.Count(none), 4);
}

TEST_F(ServerRecords, StatesThatLeadInACircleStop) {
    auto profile = ReadJson<BaseApiResponse>(R"({"user":{"user_state":{"state":"ping"}}})");
    // The call returns true although the state ends where it began; the circle shows in the log.
    EXPECT_TRUE(profile.TryChangeState());
    EXPECT_EQ(profile.GetUserStateData().State, "ping");
    EXPECT_TRUE(log->Has("potential endless loop! Current state is ping."));
}

TEST_F(ServerRecords, ALeagueDrawsByItsRules) {
    // Null in an expected text means that no value is left. A league without a round starts at 0.
    // The 1 beside level 3 runs out in one draw. A need_resed_round_grp of 0 sets round_diff to
    // the new round, 5, and is cleared. A league of type odd stays as it was.
    const std::pair<const char*, const char*> cases[] = {
        {"{}", R"({"round":0,"lvl":6,"lvl_stack":{"6":null,"7":2}})"},
        {R"({"round":4,"lvl_stack":{"3":1}})", R"({"round":5,"lvl":7,"lvl_stack":{"3":null,"6":1}})"},
        {R"({"round":4,"need_resed_round_grp":0})",
         R"({"round":5,"round_diff":5,"lvl":6,"need_resed_round_grp":null})"},
        {R"({"type":"odd","round":4,"lvl":3})", R"({"round":4,"lvl":3})"},
    };
    for (const auto& [before, after] : cases) {
        auto league = ReadJson<ServerLeague>(before);
        league.SetNextLevel();
        EXPECT_TRUE(Holds(Json::Parse(WriteJson(league)), after)) << before;
    }
}

TEST_F(ServerRecords, ARaceEndsAtItsFinishLine) {
    auto race = ReadJson<ServerRaceEventData>(R"({"need_score":10,"room":{"sc":{"7":8}}})");
    // 8 and 5 would make 13, but the score stops at need_score, which is 10.
    race.AddScores(5);
    // Cleared to show that adding scores after the finish changes nothing: the next call must not
    // fill LastActive again.
    race.Room->LastActive.Clear();
    race.AddScores(1);
    EXPECT_EQ(WriteJson(race.Room), R"({"sc":{"7":10}})");
}

TEST_F(ServerRecords, TheServersBoxesOfCardsAreOpened) {
    auto answer = ReadJson<BaseApiResponse>(
        R"({"serv":{"7":{"drop":[{"drop":[{"id":17,"cnt":2},{"id":1,"cnt":5}]}]}}})");
    // Item 17 with a count of 2 gives way, at its place in the list, to two cards of one each;
    // item 1 passes through unchanged.
    answer.FixServerDrop();
    EXPECT_EQ(WriteJson(answer.GetServerDrop()),
              R"([{"drop":[{"id":201,"cnt":1},{"id":202,"cnt":1},{"id":1,"cnt":5}]}])");
}
