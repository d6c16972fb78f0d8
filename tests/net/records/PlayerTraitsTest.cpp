/*
 * Checks how conditions written in the config tables pick out a player: which group rule moves
 * him, which state comes next and which chest filters he passes. The tests read the rules from
 * JSON text, build a profile from text or through its getters, and compare the verdicts row by
 * row. The app version is shared by the whole game, so a test that changes it puts the old one
 * back.
 */
#include "config/PlayerTraits.h"

#include "config/ConfigTest.h"
#include "config/events/MarathonFilters.h"
#include "config/groups/StaticUserGroups.h"
#include "config/groups/StaticUserStates.h"
#include "core/CurrentPlayer.h"
#include "engine/device/Device.h"
#include "net/records/BaseApiResponse.h"

/// What the tables make of a player's profile.
using PlayerTraitsTest = ConfigTest;

namespace {
BaseApiResponse Profile(std::string_view user) {
    BaseApiResponse profile;
    profile.User = ReadJson<ServerUser>(user);
    return profile;
}
} // namespace

TEST_F(PlayerTraitsTest, RulesMovePlayers) {
    const auto rules = [](std::string_view json) {
        return StaticUserGroups(ReadJson<StaticUserGroups::Map>(json));
    };
    // Both ends of the range count: levels 20 and 40 move the player, 19 and 41 do not, and
    // neither does a profile without a level.
    const char* levels = R"({"1":{"slevel":20,"elevel":40,"set_grp":5}})";
    const char* payers = R"({"1":{"payer":true,"set_grp":5}})";
    // The rows fit a remainder of the uid by dev that may be as high as val: 53 leaves 3 and
    // moves, 54 leaves 4 and stays. 4294967294 ends in 4 as well but moves, so it is not taken at
    // its plain value. A uid that is no number moves too.
    const char* tenths = R"({"1":{"dev":10,"val":3,"set_grp":4}})";
    struct Case {
        const char* rules;
        const char* profile;
        const char* uid;
        int group; ///< 0: the player stays
    };
    // The last two rows settle the order: rules are tried by the number of their key, 2 before 10,
    // and one whose curr_grp is not the player's group 1 is passed over.
    const Case cases[] = {
        {levels, R"({"level_data":{"level_id":19}})", "", 0},
        {levels, R"({"level_data":{"level_id":20}})", "", 5},
        {levels, R"({"level_data":{"level_id":40}})", "", 5},
        {levels, R"({"level_data":{"level_id":41}})", "", 0},
        {levels, R"({})", "", 0},
        {payers, R"({"level_data":{}})", "", 0},
        {payers, R"({"level_data":{},"bank":{"b_weight":0}})", "", 0},
        {payers, R"({"level_data":{},"bank":{"b_weight":1}})", "", 5},
        {tenths, R"({"level_data":{}})", "53", 4},
        {tenths, R"({"level_data":{}})", "54", 0},
        {tenths, R"({"level_data":{}})", "4294967294", 4},
        {tenths, R"({"level_data":{}})", "-1", 4},
        {tenths, R"({"level_data":{}})", "guest", 4},
        {R"({"10":{"set_grp":3},"2":{"set_grp":4}})", R"({"level_data":{}})", "", 4},
        {R"({"1":{"curr_grp":2,"set_grp":4},"3":{"curr_grp":1,"set_grp":6}})", R"({"level_data":{}})", "", 6},
    };
    for (const Case& each : cases) {
        const auto player = CurrentUid.AnswerInstead([&] { return std::string(each.uid); });
        int next = 0;
        const BaseApiResponse profile = Profile(each.profile);
        const bool moves = rules(each.rules).TryGetNextGroup(&profile, 1, next);
        EXPECT_EQ(moves ? next : 0, each.group) << each.rules << each.profile << each.uid;
    }
    int next = 0;
    EXPECT_FALSE(rules(R"({"1":{"set_grp":5}})").TryGetNextGroup(nullptr, 1, next)) << "no profile yet";
}

TEST_F(PlayerTraitsTest, PlayersGoFromStateToState) {
    const std::string version = std::exchange(Device::About().version, "2.5.0");
    struct Case {
        const char* way;
        const char* profile;
        bool fits;
    };
    // At level 30 without a payment, spaylevel 30 is met; a payment at level 1 leaves 29 levels
    // since then, which is too few. A value under sett may be text or a number, and a missing one
    // counts as 0 or false.
    const Case cases[] = {
        {R"({})", R"({})", true},
        {R"({"slevel":10,"elevel":20})", R"({"level_data":{"level_id":20}})", true},
        {R"({"slevel":10,"elevel":20})", R"({"level_data":{"level_id":21}})", false},
        {R"({"try_again_bought_times":0})", R"({})", true},
        {R"({"try_again_bought_times":2})", R"({"sett":{"try_again_bought_times":"2"}})", true},
        {R"({"try_again_bought_stop_checking":false})", R"({"sett":{"try_again_bought_stop_checking":0}})",
         true},
        {R"({"try_again_bought_stop_checking":true})", R"({})", false},
        {R"({"spay":1})", R"({"bank":{"b_weight":3}})", true},
        {R"({"epay":0})", R"({"bank":{"b_weight":3}})", false},
        {R"({"spsum":5,"epsum":5})", R"({"bank":{"b_weight":3,"b_weight_sum":5}})", true},
        {R"({"sadvert":3})", R"({"advert_data":{"buy_moves":2}})", false},
        {R"({"spaylevel":30})", R"({"level_data":{"level_id":30}})", true},
        {R"({"spaylevel":30})", R"({"level_data":{"level_id":30},"bank":{"level_last_pay":1}})", false},
        {R"({"min_ver":"2.5"})", R"({})", true},
        {R"({"min_ver":"2.5.1"})", R"({})", false},
        {R"({"max_ver":"2.4.9"})", R"({})", false},
    };
    for (const Case& each : cases) {
        BaseApiResponse profile = Profile(each.profile);
        EXPECT_EQ(ReadJson<StaticUserStatesData>(each.way).Fits(profile), each.fits)
            << each.way << each.profile;
    }
    Device::About().version = version;

    const auto state = Make<StaticUserStatesState>();
    // The list is tried from the front: level 9 meets both entries and gets fan from the first.
    // When none fits, the answer is false, yet result receives the state's own id.
    ReadJsonInto(
        R"({"id":"unknown","data":[{"slevel":9,"set_state":"fan"},{"slevel":5,"set_state":"guest"}]})",
        state.Get(), kindOf<StaticUserStatesState>, {});
    for (const auto& [level, next] :
         std::map<std::string, std::string>{{"1", "unknown"}, {"5", "guest"}, {"9", "fan"}}) {
        BaseApiResponse profile = Profile(R"({"level_data":{"level_id":)" + level + "}}");
        std::string result;
        EXPECT_EQ(state->TryGetNextState(profile, result), next != "unknown");
        EXPECT_EQ(result, next);
    }
}

TEST_F(PlayerTraitsTest, ChestsSuitThePlayer) {
    GameTime::MarkNotActual();
    const std::int64_t now = GameTime::Now(), day = now / 86400 * 86400;
    const std::string version = std::exchange(Device::About().version, "1.12.3");
    Load(R"({"items":{"3":{"id":3,"#id":"Live"}},"sett":{"max_lives":5,"live_time":1800}})");
    BaseApiResponse profile;
    // Three lives have come back, one per 1800 seconds, and the 2 of item 3 are added to them, so
    // the life filter sees exactly 5.
    profile.GetLivesInfo().TimeWhenEmpty = now - 3 * 1800;
    profile.GetItems()[3] = 2;
    profile.GetLevelData().LevelId = 9;
    // This is a minute before the day began, so now - day + 60 seconds have passed. The time
    // filter accepts that as its end and refuses one second less, and the day filter counts one
    // day.
    profile.GetMarathon().LastReceiveTime = day - 60;
    const std::pair<std::string, bool> cases[] = {
        {"{}", true},
        {R"({"life":{"s":5,"e":5}})", true},
        {R"({"life":{"e":4}})", false},
        {R"({"level":{"s":10}})", false},
        {R"({"item":{"3":{"s":2},"4":{"e":0}}})", true},
        {R"({"item":{"4":{"s":1}}})", false},
        {R"({"weight":{"s":1}})", false},
        {R"({"time":{"e":)" + std::to_string(now - day + 60) + "}}", true},
        {R"({"time":{"e":)" + std::to_string(now - day + 59) + "}}", false},
        {R"({"day":{"s":1,"e":1}})", true},
        {R"({"client_version":{"s":"1.10.0"}})", true},
        {R"({"client_version":{"s":"1.10.0","e":"1.12.2"}})", false},
    };
    for (const auto& [filters, suits] : cases)
        EXPECT_EQ(ReadJson<MarathonFilters>(filters).Check(profile), suits) << filters;
    // A version needs three parts here, whereas min_ver in the states accepts 2.5.
    EXPECT_THROW(MarathonFilters::GetStringVersionToInt("1.2"), std::invalid_argument);
    Device::About().version = version;
}
