/*
 * Checks a level from its start to its end on the local server: how moves and difficulty are
 * chosen, what a win pays, what a loss costs, and how the result counts in events and offers.
 * Start, Win, Lose and End build the operations, and Check runs them in order on a starting
 * profile before it compares the profile and the last answer. A start leaves level_data behind
 * that the end reads and clears, so rows with both depend on their order. The clock stands at
 * 100000 and the player is 7; a profile that doesn't say otherwise is at level 5.
 */
#include "config/Settings.h"
#include "config/levels/LevelData.h"
#include "net/operations/EventOperations.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/TaskOperations.h"
#include "service/local/LocalTest.h"

namespace {
class LocalLevels : public LocalTest {
protected:
    // Boosts are the ids of the items chosen before the level. The other arguments are the same
    // for every start here, so a difference between rows comes from the profile, the level or the
    // boosts.
    static Operation Start(int level, std::vector<int> boosts = {}) {
        return LevelStartOperation(level, 0, LevelCurveDifficulty::MEDIUM, std::move(boosts), false);
    }
    // Takes the request as JSON text, for rows that need more than a level and a result, such as
    // money, multipliers or the time at which the level began. In it rs is 1 for a win and 2 for a
    // loss.
    static LevelEndOperation End(std::string_view request) { return Ask<LevelEndOperation>(request); }
    static Operation Win(int level) { return LevelEndOperation({.Level = level, .Result = 1}); }
    static Operation Lose(int level) { return LevelEndOperation({.Level = level, .Result = 2}); }
};
} // namespace

TEST_F(LocalLevels, StartChoosesMovesAndSimplification) {
    // The target is the middle of two rates: 10 levels left in 20 to 30 tries make 10/30 = 0.3333
    // and 10/20 = 0.5, so need_wr is 0.4167. Skill and luck multiply it, 0.4167 * 2 * 0.9 = 0.75,
    // and that takes 4 moves instead of 3. A booster raises it by 0.1 and simpl by 0.5, but leaves
    // the moves at 3. On the hard level "min_wr:70" lifts 0.5 to 0.7. Moves from an earlier try
    // are kept, unless they are too few to win or a different level was played in between.
    Check({
        {"from the section's target",
         "{}",
         {Start(5)},
         R"({"user":{"level_data":{"started":true,"mv":3,"simpl":1.0833,"last_dif":0,"tcs":1,"wc":1,"out_wr":0.4167,"tm_start":100000}}})",
         R"({"rs":1,"type":1,"chs":"abc","result_dif":2,"need_wr":0.4167,"min_try":20,"max_try":30,"levels_left":10,"attempts":0,
             "min_wr":0.3333,"max_wr":0.5,"sec_id":1,"level_sections_min_winrate":"min:20","user":{"level_data":{"mv":3,"wc":1}}})"},
        {"the first level of a pass is a gift",
         R"({"global":{"pass":{"schedule":[{"id":4,"need_lvl":1,"etime":200000}],"cafe":{"id":4,"c":0,"etime":200000}}}})",
         {Start(5)},
         "{}",
         R"({"need_wr":1})"},
        {"the next one is not",
         R"({"global":{"pass":{"schedule":[{"id":4,"need_lvl":1,"etime":200000}],"cafe":{"id":4,"c":2,"etime":200000}}}})",
         {Start(5)},
         "{}",
         R"({"need_wr":0.4167})"},
        {"nor is one of a pass that is over",
         R"({"global":{"pass":{"schedule":[{"id":4,"need_lvl":1,"etime":200000}],"cafe":{"id":4,"c":0,"e":true,"etime":200000}}}})",
         {Start(5)},
         "{}",
         R"({"need_wr":0.4167})"},
        {"boosters simplify, and give no moves",
         "{}",
         {Start(5, {10})},
         R"({"user":{"level_data":{"mv":3,"simpl":1.5833}}})",
         R"({"need_wr_k":0.5167})"},
        {"skill and luck so far scale the target",
         R"({"user":{"user_state":{"iq_koef":2},"sett":{"win_rate_koef":0.9}}})",
         {Start(5)},
         R"({"user":{"level_data":{"mv":4}}})",
         R"({"need_wr_k":0.75})"},
        {"a second try keeps moves and difficulty",
         R"({"user":{"level_data":{"mv":5,"last_dif":2}}})",
         {Start(5)},
         R"({"user":{"level_data":{"mv":5,"last_dif":2}}})",
         R"({"result_dif":3,"out_wr":0.9})"},
        {"unless they can't win",
         R"({"user":{"level_data":{"mv":1}}})",
         {Start(5)},
         R"({"user":{"level_data":{"mv":3}}})"},
        {"or were for another level",
         "{}",
         {Start(7), Lose(7), Start(5)},
         R"({"user":{"level_data":{"mv":3}}})"},
        {"a hard level has a floor, a cap and its own count",
         "{}",
         {Start(7)},
         R"({"user":{"level_data":{"mv":4,"h_tcs":1,"tcs":null}}})",
         R"({"need_wr":0.5,"need_wr_k":0.7,"out_wr":0.3,"level_probs_min_winrate":"min_wr:70"})"},
        {"a lesson plays its own moves",
         "{}",
         {Start(2)},
         R"({"user":{"level_data":{"mv":5,"tcs":null,"simpl":null}}})",
         R"({"type":2,"need_wr":1,"min_try":null})"},
        {"a bonus level isn't counted", "{}", {Start(6)}, R"({"user":{"level_data":{"mv":3,"tcs":null}}})"},
        {"no section",
         R"({"user":{"level_data":{"level_id":1,"mv":9}}})",
         {Start(1)},
         R"({"user":{"level_data":{"mv":null}}})"},
        {"a league goes by rounds",
         R"({"global":{"leagues":{"royal":{"round":14,"round_diff":2}}}})",
         {Start(5)},
         "{}",
         R"({"round":13,"sec_id":4})"},
        {"an unknown level", "{}", {Start(99)}, "same", R"({"error":"Unknown level 99"})"},
        {"a missing curve", "{}", {Start(9)}, "same", R"({"rejected":"No WinRate with 1 Simplification"})"},
    });
}

// The answer must not hand out the configuration's own level. If it did, the 99 written into the
// first answer would be there in the second start, and the level would stay changed for whoever
// plays it next.
TEST_F(LocalLevels, StartGivesACopyOfTheLevel) {
    Begin();
    const auto play = [&] {
        // Sends a start to the one server that Begin has set up and waits for its answer, so both
        // calls see the same configuration.
        return static_cast<BaseApiResponse&>(*server->Send(Start(5)).Get()).GetLevelData().Level;
    };
    play()->Move = 99;
    EXPECT_EQ(play()->Move, 5);
}

TEST_F(LocalLevels, StartFollowsTheSwitchesOfTheSettings) {
    // Taken by reference, so that the changes reach the settings the server reads. They have to be
    // made before Check sends the first start.
    Settings& settings = *Game::Settings;
    settings.NoSections = true;
    settings.BUY_MOVES_SET_MAX_AD_LEVEL = 4;
    settings.BUY_MOVES_TURN_OFF_AD_LEVEL = 5;
    settings.BUY_MOVES_TURN_OFF_AD_COUNT = 3;
    // Without sections the level keeps its own 5 moves and no tries are counted. Level 5 is above
    // the 4 up to which adverts are offered and not above the 5 at which they are turned off, so
    // the count is set to 3. Level 7 lies beyond that, and nothing is written.
    Check({
        {"own moves; adverts for moves end",
         "{}",
         {Start(5)},
         R"({"user":{"level_data":{"mv":5,"tcs":null},"sett":{"try_again_bought_times":3,"try_again_bought_need_ad_off":true}}})",
         R"({"out_wr":0.9,"try_again_bought_times":3,"try_again_bought_need_ad_off":true})"},
        {"not beyond their last level",
         "{}",
         {Start(7)},
         R"({"user":{"sett":{"try_again_bought_times":null}}})"},
    });
}

TEST_F(LocalLevels, AWinPaysAndAdvances) {
    // Reads the request back out of a finished operation and marks it as a restart, which is how a
    // result that was stored earlier is reported again.
    const auto again = [](Operation end) {
        return LevelEndOperation(end.RequestAs<LevelEndOperation>().SetAsRestart());
    };
    // The box from additionalReward is opened, so 2 of item 10 arrive and no item 12. A win at
    // level 3 gives a star but leaves the player at level 5. The bonus reaches its full 2 and gets
    // a ttl of 4; a further win then takes one off the ttl instead of adding to the bonus. Tries
    // that a section didn't need are carried on: at least 20, plus 3 owed from before, less the 12
    // used makes 11. A stored win is paid as long as the started level is open, and a second
    // report of it changes nothing.
    Check({
        {"coins, star, box and bonus",
         "{}",
         {Start(5),
          End(R"({"lvl":5,"rs":1,"money":30,"x":3,"ads_watched":2,"additionalReward":[{"id":12,"cnt":1}]})")},
         R"({"user":{"items":{"1":30,"2":1,"10":2},"bonus":{"p":1},"advert_data":{"buy_moves":2},"level_data":{"level_id":6,
             "level_played":6,"sec_level_id":1,"started":null,"mv":null,"wc":null,"lvl_win_streak":1}}})",
         R"({"drop":[{"action":"lvlend","hide":true,"drop":[{"id":1,"cnt":30},{"id":10,"cnt":2}]}],
             "c_items":{"2":{"c":1,"r":1}},"user":{"level_data":{"level_id":6},"lives":{}}})"},
        {"an old level doesn't advance",
         "{}",
         {Win(3)},
         R"({"user":{"level_data":{"level_id":5},"items":{"2":1}}})"},
        {"bought moves are an attempt",
         "{}",
         {Start(5), End(R"({"lvl":5,"rs":1,"was_try_again_seen":true})")},
         "{}",
         R"({"attempts":2})"},
        {"a full bonus gets a lifetime",
         R"({"user":{"bonus":{"p":1}}})",
         {Win(5)},
         R"({"user":{"bonus":{"p":2,"ttl":4}}})",
         R"({"mb_new_ttl":4,"mb_new_ttl_p":false})"},
        {"that of who has paid",
         R"({"user":{"bonus":{"p":1},"bank":{"b_weight":5}}})",
         {Win(5)},
         R"({"user":{"bonus":{"p":2}}})",
         R"({"mb_new_ttl_p":true})"},
        {"and uses it up",
         R"({"user":{"bonus":{"p":2,"ttl":4}}})",
         {Win(5)},
         R"({"user":{"bonus":{"p":2,"ttl":3}}})"},
        {"attempts not needed are owed to the next section",
         R"({"user":{"level_data":{"level_id":7,"tcs":12,"add_min":3,"h_tcs":5,"sec_level_id":4}}})",
         {Win(7)},
         R"({"user":{"level_data":{"add_min":11,"h_add_min":null,"tcs":null,"sec_level_id":null,"h_sec_level_id":null}}})"},
        {"no section",
         R"({"user":{"level_data":{"level_id":0}}})",
         {Win(3)},
         R"({"user":{"items":{"2":1}}})"},
        {"the third in a row",
         R"({"user":{"level_data":{"lvl_win_streak":2}}})",
         {Win(5)},
         R"({"user":{"level_data":{"wr2":true}}})"},
        {"a stored win is paid", "{}", {Start(5), again(Win(5))}, R"({"user":{"items":{"2":1}}})"},
        {"but not twice", "{}", {Start(5), Win(5), again(Win(5))}, "same"},
        {"a league gives points and draws a level",
         R"({"global":{"leagues":{"royal":{"round":0,"lvl":6,"room":{}}}}})",
         {End(R"({"lvl":6,"rs":1,"x":2})")},
         R"({"user":{"items":{"2":null},"level_data":{"level_id":5}}})",
         R"({"global":{"leagues":{"royal":{"round":1,"lvl":7,"room":{"sc":{"7":2}}}}}})"},
        {"past its last section it begins with the first",
         R"({"user":{"level_data":{"tcs":9}},"global":{"leagues":{"royal":{"round":20}}}})",
         {Win(5)},
         R"({"user":{"level_data":{"tcs":null}}})"},
    });
}

TEST_F(LocalLevels, ALossCostsALifeAndTheBonus) {
    // Five lives are full, at 1800 seconds each, so four are 100000 - 4 * 1800 = 92800. The moves
    // stay in level_data for the next try. Endless lives are judged by the start: they ran until
    // 99000 and the level began at 98000, so the loss is free although they are over by now. For
    // luck the difference between expected and real result is noted. With 0.6 expected a loss adds
    // 0.6 and a win adds 0.6 - 1 = -0.4. The win also closes the list and opens a new one, and
    // with room for 3 the oldest, [0.1], drops out.
    Check({
        {"plain",
         R"({"user":{"bonus":{"p":2,"ttl":3},"level_data":{"wr2":true,"lvl_loose_streak":1}}})",
         {Start(5), Lose(5)},
         R"({"user":{"lives":{"tmempty":92800},"bonus":{"p":null,"ttl":0},"level_data":{"mv":3,"wr2":null,"started":null}}})",
         R"({"user":{"lives":{"tmempty":92800},"bonus":{"ttl":0}}})"},
        {"the first level is free", "{}", {Lose(1)}, R"({"user":{"lives":{"tmempty":null}}})"},
        {"so is one begun with endless lives",
         R"({"user":{"items":{"6":99000}}})",
         {End(R"({"lvl":5,"rs":2,"time_start":98000})")},
         R"({"user":{"lives":{"tmempty":null}}})"},
        {"a lesson keeps the bonus",
         R"({"user":{"bonus":{"p":1}}})",
         {Lose(2)},
         R"({"user":{"bonus":{"p":1}}})"},
        {"luck is noted, for the last levels only",
         R"({"user":{"sett":{"levels_for_win_rate":3},"level_data":{"out_wr":0.6,"delta":[[0.1],[-0.3],[]]}}})",
         {Lose(5), Win(5)},
         R"({"user":{"level_data":{"delta":[[-0.3],[0.6,-0.4],[]]}}})"},
    });
}

TEST_F(LocalLevels, TheEndCountsInEventsAndOffers) {
    // A profile that takes part in everything at once, so that one win or loss shows its effect in
    // all these events. The sids 8 and 9 match the player's event_chest and event_battle, which is
    // what makes him a participant. The picnic is on a pause until 200000, and thresholds of 5 and
    // 50 let a single win reach just the first chest.
    const std::string everything = R"({
      "user":{"bonus":{"p":1},"cmmnt":{"id":3,"event_chest":8,"event_battle":9},"server":{"actions":{
        "1":{"type":"collect","c":4},"2":{"type":"noads","tm":200000,"end_levels":2,"lvl_cnt":1}}}},
      "global":{"pass":{"cafe":{"id":1,"c":2}},"cups":{"king":{"room":{"sc":{"7":1}}}},
        "temple":{"caribbean":{"local":{"picks":1}}},"contests":{"weekly":{"room":{}}},
        "race":{"delivery":{"room":{}},"mouse":{"room":{}},"midnight":{"cooldown":60,"room":{}},"picnic":{"cdt":200000,"room":{}}},
        "hunger":{"fire":{"ns":5,"rwrd":[{"id":1,"cnt":10000}]}},
        "cmmnt":{"events":{"chest":{"sid":8,"etm":200000,"th":[5,50]},"battle":{"sid":9}}}}})";
    // Used both as the expected profile and as the expected answer, since the client has to hear
    // of each of these changes. With x 2 and multy 3 a win is worth 6 points: the cup goes from 1
    // to 7, and so do the picks. The contest and the races count the win itself, as 1. The pass
    // adds the 7 moves left to its 2. The offer adds 3 collected * 6 = 18 to its 4, and the count
    // of levels without adverts returns to 0 on reaching 2.
    const std::string won = R"({"global":{"pass":{"cafe":{"c":9}},"cups":{"king":{"room":{"sc":{"7":7}}}},
        "temple":{"caribbean":{"local":{"picks":7}}},"contests":{"weekly":{"room":{"sc":{"7":1}}}},
        "race":{"delivery":{"room":{"sc":{"7":1}}},"mouse":{"room":{"sc":{"7":1}}},"midnight":{"room":{"sc":{"7":1}}}},
        "hunger":{"fire":{"cs":1,"players":84,"cur_reward":300}},
        "cmmnt":{"events":{"chest":{"csc":6,"pchst":{"7":{"1":true,"2":null}}},"battle":{"sc":{"7":6},"room":{"sc":{"3":6}}}}}},
        "user":{"server":{"actions":{"1":{"c":22},"2":{"lvl_cnt":0}}}}})";
    // A collected entry for offer 99, which doesn't exist, is ignored. After a loss the midnight
    // race pauses until 100000 + 60, but not once the player has the 3 points it needs. Bonus
    // levels and a negative m_left add nothing to the pass. What counts for an event that is over
    // is when the level began: with an end at 99000, a time_start of 98000 still scores. The chest
    // and the battle demand the sid the player joined. An offer that ended pays step 2 at once,
    // since 5 reaches its 3; step 1 was marked as paid before.
    Check({
        {"a win",
         everything,
         {Start(5),
          End(R"({"lvl":5,"rs":1,"x":2,"multy":3,"m_left":7,"items_reward_m1":300,"collectedForOffer":{"1":3,"99":1}})")},
         won,
         won},
        {"a loss",
         everything,
         {Lose(5)},
         R"({"global":{"race":{"midnight":{"cdt":100060,"sh_end":true},"picnic":{"sh_end":null}},"pass":{"cafe":{"c":2}},
             "hunger":{"fire":{"lose":true,"players":83}}}})",
         R"({"hunger_log":{"need_rwrd":500,"need_players":20,"remove_players_saved":16,"lose":true}})"},
        {"a bonus level",
         everything,
         {End(R"({"lvl":6,"rs":1,"m_left":7,"collectedForOffer":{"1":3}})")},
         R"({"global":{"pass":{"cafe":{"c":2}}},"user":{"server":{"actions":{"1":{"c":4}}}}})",
         R"({"global":null})"},
        {"a win by decree, whose moves were never counted",
         everything,
         {End(R"({"lvl":5,"rs":1,"m_left":-1})")},
         R"({"global":{"pass":{"cafe":{"c":2}}}})"},
        {"a race that has ended takes no win",
         R"({"global":{"race":{"tip":{"room":{"etm":99000}}}}})",
         {Win(5)},
         R"({"global":{"race":{"tip":{"room":{"sc":null}}}}})"},
        {"nor does a round of the hot kitchen",
         R"({"global":{"hunger":{"fire":{"ns":5,"end_round_time":99000}}}})",
         {Win(5)},
         R"({"global":{"hunger":{"fire":{"cs":null}}}})"},
        {"but one that was won before, and is reported late",
         R"({"global":{"race":{"tip":{"room":{"etm":99000}}}}})",
         {End(R"({"lvl":5,"rs":1,"time_start":98000})")},
         R"({"global":{"race":{"tip":{"room":{"sc":{"7":1}}}}}})"},
        {"who is past the finish of a race can't fall any more",
         R"({"global":{"race":{"midnight":{"cooldown":60,"need_score":3,"room":{"sc":{"7":3}}}}}})",
         {Lose(5)},
         R"({"global":{"race":{"midnight":{"cdt":null,"sh_end":null}}}})"},
        {"what is to begin anew or was not joined takes no win",
         R"({"user":{"cmmnt":{"id":3,"event_chest":8,"event_battle":9}},"global":{
             "race":{"midnight":{"reinit":true,"room":{}}},
             "cmmnt":{"events":{"chest":{"sid":7},"battle":{"sid":7}}}}})",
         {Win(5)},
         R"({"global":{"race":{"midnight":{"room":{"sc":null}}},
             "cmmnt":{"events":{"chest":{"csc":null},"battle":{"sc":null}}}}})"},
        {"an offer that has ended meanwhile pays the steps that are reached",
         R"({"user":{"server":{"actions":{"1":{"type":"collect","tm":99000,"thrs":{
             "1":{"need":2,"t":true,"reward":[{"id":10,"cnt":9}]},"2":{"need":3,"reward":[{"id":10,"cnt":1}]},
             "3":{"need":1,"reward":[{"id":10,"cnt":9}]}}}}}}})",
         {End(R"({"lvl":5,"rs":1,"collectedForOffer":{"1":5}})")},
         R"({"user":{"items":{"10":1},"server":{"actions":{"1":{"c":5,"thrs":{"2":{"t":true},"3":{"t":null}}}}}}})"},
        {"locked out of the chest",
         R"({"user":{"cmmnt":{"event_chest":8,"event_lock_chest":"8:0"}},"global":{"cmmnt":{"events":{"chest":{"sid":8}}}}})",
         {Win(5)},
         R"({"global":{"cmmnt":{"events":{"chest":{"csc":null}}}}})"},
    });
}

TEST_F(LocalLevels, SmallOperationsAroundALevel) {
    // Item 10 used at the start of level 5. Item 11 is its endless form and holds the moment at
    // which that ends.
    const LevelStartUseBoostOperation boost(5, 10, false);
    // An end equal to the clock still counts as endless. Otherwise the start of the level decides:
    // it began at 99980, so an end at 99990 makes the booster free and one at 99970 costs a piece.
    // The advert adds half of the money, rounded down: 35 gives 17. The counters of a section may
    // be cleared at its first level, here 2, but not in its midst at level 5. Of the two resets
    // only the one for league 3, the player's, has an effect.
    Check({
        {"a start booster",
         R"({"user":{"items":{"10":2}}})",
         {boost},
         "{}",
         R"({"user":{"items":{"10":1}}})"},
        {"is free while it is endless",
         R"({"user":{"items":{"10":2,"11":100000}}})",
         {boost},
         R"({"user":{"items":{"10":2}}})"},
        {"is free when it was endless as the level began",
         R"({"user":{"items":{"10":2,"11":99990},"level_data":{"tm_start":99980}}})",
         {boost},
         R"({"user":{"items":{"10":2}}})"},
        {"costs one when that had run out before",
         R"({"user":{"items":{"10":2,"11":99970},"level_data":{"tm_start":99980}}})",
         {boost},
         R"({"user":{"items":{"10":1}}})"},
        {"more money",
         "{}",
         {Ask<LevelBonusAdOperation>(R"({"rwrd_money":35,"adp_id":3})")},
         R"({"user":{"items":{"1":17}}})"},
        {"only for an advert",
         "{}",
         {Ask<LevelBonusAdOperation>(R"({"rwrd_money":35})")},
         "same",
         R"({"error":"Advert wasn't watched"})"},
        {"fresh moves",
         "{}",
         {Start(5), LocalResetMovesOperation()},
         R"({"user":{"level_data":{"mv":null,"last_dif":null}}})"},
        {"counters stay inside a section",
         R"({"user":{"level_data":{"tcs":4}}})",
         {ClearLevelSectionsOperation()},
         "{}",
         R"({"user":{"level_data":{"tcs":4}}})"},
        {"and end at its start",
         R"({"user":{"level_data":{"level_id":2,"tcs":4}}})",
         {ClearLevelSectionsOperation()},
         R"({"user":{"level_data":{"tcs":null}}})"},
        {"only the player's league is reset",
         R"({"global":{"leagues":{"royal":{"id":3}}}})",
         {LeagueResetRoundsCountOperation(3, 2), LeagueResetRoundsCountOperation(4, 9)},
         R"({"global":{"leagues":{"royal":{"need_resed_round_grp":2}}}})"},
    });
}

TEST_F(LocalLevels, QuestsRestoreAPlace) {
    // Four stars are enough for both quests of the first place, with one left over.
    const std::string stars = R"({"user":{"items":{"2":4},"locations":{"current":1}}})";
    // The first quest costs one star and the last one two; the second argument is the place they
    // belong to.
    const QuestFinishOperation first(11, 1), last(12, 1);
    // The stars go from 4 to 3 and then to 1. The quest that completes the place also pays its
    // reward, 2 of item 10 and 9 coins, and marks it as finished, without which the player can't
    // advance. Stars are checked before anything is taken, and a quest is refused if it was done
    // already or belongs elsewhere. After place 2 there is no further one, so advancing fails
    // there even though the place is finished.
    Check({
        {"one",
         stars,
         {first},
         "{}",
         R"({"drop":null,"user":{"items":{"2":3},"locations":{"locs":{"1":{"q":[11],"finished":null}}}}})"},
        {"the last",
         stars,
         {first, last},
         R"({"user":{"items":{"2":1,"10":2,"1":9},"locations":{"locs":{"1":{"finished":true}}}}})"},
        {"and on",
         stars,
         {first, last, LocationAdvanceOperation(1)},
         "{}",
         R"({"user":{"locations":{"current":2}}})"},
        {"twice", stars, {first, first}, "same", R"({"error":"Quest already finished 1 : 11"})"},
        {"elsewhere",
         stars,
         {QuestFinishOperation(21, 1)},
         "same",
         R"({"error":"Quest is from other location 1 : 21"})"},
        {"no stars", "{}", {last}, "same", R"({"error":"No stars. Need 2, user has 0"})"},
        {"too early",
         stars,
         {LocationAdvanceOperation(1)},
         "same",
         R"({"error":"Cant advance since location not finished: 1"})"},
        {"the end",
         stars,
         {QuestFinishOperation(21, 2), LocationAdvanceOperation(2)},
         "same",
         R"({"error":"Cant advance since there is no next location from: 2 to: 3"})"},
    });
}
