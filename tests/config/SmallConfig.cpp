/*
 * Provides a small, complete configuration whose numbers are easy to follow by hand. LoadSmall
 * fixes the time, loads the tables and then puts nine generated levels in place. The tables refer
 * to one another by number, so an entry cannot be renumbered or removed alone. Tests that use this
 * data rely on its exact values.
 */
#include "config/ConfigTest.h"
#include "config/levels/LevelsData.h"
#include "engine/time/Clock.h"
#include "foundation/Format.h"

namespace {
// References run across the tables. Item 12 opens drop 1, which gives 2 of item 10; item 18 opens
// drop 2, which gives the card box 17. The collection turns 5 of item 22 into one of item 24, and
// using it gives item 27, which is 60 seconds of item 26. Location 1 needs quests 11 and 12,
// together 1 + 2 = 3 stars. The states ping and pong set each other, so following them has no end
// of its own. Some entries are sparse on purpose of their defaults, such as section 2, which has a
// start and a count but no limits.
constexpr const char* Tables = R"({
"sett": {"max_lives":5, "live_time":1800, "mouse_bonus_level":3, "money_ad_bonus":0.5, "add_attempts":true,
  "start_user_items":[{"id":1,"cnt":500}], "join_community_rwrd":[{"id":1,"cnt":70}],
  "min_moves_by_level":2, "max_moves_by_level":30, "add_win_rate_by_boosts_count":[{"cnt":0},{"cnt":10}],
  "level_diff":[{"k":1},{"k":1},{"k":0.3},{"k":1}], "min_wr_2_wins_count":3, "min_wr_2_reset_loose_count":2,
  "wheel_steps":[{"cnt":10},{"cnt":20}], "pay_wheel_weight":5},
"items": {"1":{"id":1,"#id":"Money1"}, "2":{"id":2,"#id":"Star"}, "3":{"id":3,"#id":"Live"},
  "4":{"id":4,"#id":"LiveRefill"}, "5":{"id":5,"#id":"live_add"}, "6":{"id":6,"#id":"eternal_lives"},
  "7":{"id":7,"#id":"lives_max_8","type":"lives_upgrade","val":8},
  "8":{"id":8,"#id":"half_hour","time_item":"eternal_lives","val":1800},
  "10":{"id":10,"#id":"boost_tnt","eternal_boost":"eternal_tnt"}, "11":{"id":11,"#id":"eternal_tnt"},
  "12":{"id":12,"#id":"boost_box","drop":1}, "13":{"id":13,"#id":"caribbean_pickaxe"},
  "14":{"id":14,"#id":"wheel_token"}, "15":{"id":15,"#id":"tocken"}, "16":{"id":16,"#id":"wild_card"},
  "17":{"id":17,"#id":"card_coll_box","type":"card_coll_box","prbblt":{"1":100},"new_card_min":1,"new_card_max":1},
  "18":{"id":18,"#id":"crate","drop":2},
  "20":{"id":20,"#id":"virtual_col_tnt"}, "21":{"id":21,"#id":"virtual_col_linebomb"},
  "22":{"id":22,"#id":"col_tnt_1"}, "23":{"id":23,"#id":"col_linebomb_1"}, "24":{"id":24,"#id":"col_tnt_2"},
  "25":{"id":25,"#id":"col_joker_1"}, "26":{"id":26,"#id":"time_tnt_2"},
  "27":{"id":27,"#id":"tnt_minute","time_item":"time_tnt_2","val":60},
  "28":{"id":28,"#id":"double_col_time","type":"col_time_upgrade","val":2}},
"profile": {"101":{"id":101,"#id":"cat","type":"avatar","r_weight":1}},
"card_collections": {"1":{"id":1,"rwrd":[{"id":1,"cnt":300}]}},
"card_collection_items": {"201":{"id":201,"#id":"egg","card_colls":1,"stars":1},
  "202":{"id":202,"#id":"jam","card_colls":1,"stars":3}},
"collections": [{"id":13,"craft":[{"in":{"id":22,"cnt":5},"out":{"id":24,"cnt":1},"item_on_use":27,"joker":25}]}],
"drops": {"1":{"it":{"1":"items:10"},"cnt":{"1":2},"prc":{"1":100},"condition":0},
  "2":{"it":{"1":"items:17"},"cnt":{"1":1},"prc":{"1":100},"condition":0}},
"shop": {"1":{"id":1,"item":10,"cnt":2,"it_in":[{"id":1,"cnt":20}]}, "2":{"id":2,"item":10,"cnt":1,"advert_id":4}},
"bank": {"1":{"close_actions":"12:x::7","sn_data":{"local":{"items":[{"id":1,"cnt":1000},{"id":10,"cnt":2}]}}}},
"bank_packs": {"1":{"id":1,"items":[{"id":1,"cnt":20}]}, "2":{"id":2,"bank_pos":1}},
"quests": {"11":{"id":11,"stars":1}, "12":{"id":12,"stars":2}, "21":{"id":21,"stars":1}},
"locations": {"1":{"id":1,"quests":[11,12],"rwrd":1,"extra_rwrd":[{"id":1,"cnt":9}]}, "2":{"id":2,"quests":[21]}},
"winbonus": {"1":{"data":[[],[]]}},
"levels_probs": {"2":{"id":2,"tutor":true}, "6":{"id":6,"bonus":true,"weight":1},
  "7":{"id":7,"hard":true,"diff":2,"min_wr":70,"weight":2}},
"leagues": {"royal":{"rules":[1,2]}, "odd":{"rules":[9]}},
"win_rate_sections": {"1":{"id":1,"start":2,"cnt":10,"min":20,"max":30,"min_h":2,"max_h":2,"mb_min":4,"mb_max":4},
  "2":{"id":2,"start":8,"cnt":2}, "3":{"id":3,"league":1,"cnt":10}, "4":{"id":4,"league":11,"cnt":10}},
"states": {"unknown":{"id":"unknown","data":[{"spay":1,"set_state":"guest"}]},
  "ping":{"id":"ping","data":[{"set_state":"pong"}]}, "pong":{"id":"pong","data":[{"set_state":"ping"}]}},
"wheel_levels": {"1":{"sect":[{"item":{"id":10,"cnt":1}}]}, "2":{"sect":[{"item":{"id":10,"cnt":5}}]}},
"three_chests": {"1":{"data":[{"weight":3,"reward":[{"id":1,"cnt":1}]}]},
  "2":{"data":[{"weight":5,"reward":[{"id":1,"cnt":2}],"advert":{"point":13,"x":2}},{"weight":1}]},
  "3":{"data":[{"weight":2,"reward":[{"id":1,"cnt":3}]}]}},
"pass_reward3": {"cafe":{"i":2,"need":[10,20,30],
  "reward":[[{"id":1,"cnt":1}],[{"id":1,"cnt":10}],[{"id":1,"cnt":100}]],
  "reward_prm":[[{"id":10,"cnt":1}],[{"id":10,"cnt":2}]],
  "cashbox_need":[50,50],"cashbox_reward":[[{"id":2,"cnt":5}],[{"id":2,"cnt":7}]]}}
})";

/// Levels 1 to 8 have the same curves; level 9 lacks the plain one.
std::string Levels() {
    // The levels are built as text with one JSON object on each line, the form that
    // LevelsData::ReadLines takes.
    std::string lines;
    for (int id = 1; id <= 9; ++id)
        lines +=
            Format(R"({"id":{},"m":5,"w":1,"h":1,"hp":1,"g":[[[1]]],"t":[[3,25]],"chs":"abc","wr":{"wr":[)"
                   R"({"s":{},"m":[0,0,0.1,0.4,0.7,0.9]},{"s":3,"m":[0,0,0.3,0.8,0.9,1]}]}})"
                   "\n",
                   id, id == 9 ? 2 : 1);
    // Levels 1 to 8 carry curves with "s" 1 and 3, level 9 with 2 and 3. Asking level 9 for curve
    // 1 therefore tests what happens when it is absent. The first curve rises from 0 to 0.9 over
    // its six values, and the second reaches 1.
    return lines;
}

} // namespace

void ConfigTest::LoadSmall() {
    // The clock is held before anything loads, so that whatever looks at the time during or after
    // loading sees the same moment in each run.
    Clock::HoldUtc(Now);
    GameTime::MarkNotActual();
    Load(Tables);
    // The levels come last because they are stored in Game::Static, which has to hold the new
    // tables first. They replace whatever levels Load left there.
    Game::Static->Levels = Make<LevelsData>(LevelsData::ReadLines(Levels()));
}
