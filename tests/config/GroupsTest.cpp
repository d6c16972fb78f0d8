#include "ConfigTest.h"
#include "config/groups/GroupsProbability.h"
#include "config/groups/StaticUserGroups.h"
#include "config/groups/StaticUserStates.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"

using GroupsTest = ConfigTest;

namespace {
BaseApiResponse Profile(std::string_view user) {
    BaseApiResponse profile;
    profile.User = ReadJson<ServerUser>(user);
    return profile;
}
} // namespace

TEST_F(GroupsTest, NewPlayersAreDrawnByWeight) {
    using Map = GroupsProbability::Map;
    const Map half{{"a", {1, 50}}, {"b", {2, 50}}};
    const Map closed{{"closed", {2, 0}}, {"main", {1, 100}}};
    const std::tuple<Map, double, int> cases[] = {
        {half, 0, 1},
        {half, 0.49, 1},
        {half, 0.51, 2},
        {half, 1, 2},
        {closed, 0, 1},
        {closed, 1, 1},
        {{{"a", {5, 0}}, {"b", {6, 0}}}, 0, 6},
        {{}, 0.5, 1},
    };
    for (const auto& [groups, draw, group] : cases) {
        DrawAlways(draw);
        EXPECT_EQ(GroupsProbability(groups).GetRandomGroup(), group) << groups.Count() << " groups, " << draw;
    }
    EXPECT_EQ(Make<StaticData>()->Group, 1) << "drawn from the packaged groups";
    EXPECT_EQ(Preferences::GetNumber(StaticData::GRP_KEY), 1);
}

TEST_F(GroupsTest, RulesMovePlayers) {
    const auto rules = [](std::string_view json) {
        return StaticUserGroups(ReadJson<StaticUserGroups::Map>(json));
    };
    const char* levels = R"({"1":{"slevel":20,"elevel":40,"set_grp":5}})";
    const char* payers = R"({"1":{"payer":true,"set_grp":5}})";
    const char* tenths = R"({"1":{"dev":10,"val":3,"set_grp":4}})";
    struct Case {
        const char* rules;
        const char* profile;
        const char* uid;
        int group; ///< 0: the player stays
    };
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
        Game::User->RegisterData->DataFile.Uid = each.uid;
        int next = 0;
        const BaseApiResponse profile = Profile(each.profile);
        const bool moves = rules(each.rules).TryGetNextGroup(&profile, 1, next);
        EXPECT_EQ(moves ? next : 0, each.group) << each.rules << each.profile << each.uid;
    }
    int next = 0;
    EXPECT_FALSE(rules(R"({"1":{"set_grp":5}})").TryGetNextGroup(nullptr, 1, next)) << "no profile yet";
}

TEST_F(GroupsTest, PlayersGoFromStateToState) {
    const std::string version = std::exchange(Device::About().version, "2.5.0");
    struct Case {
        const char* way;
        const char* profile;
        bool fits;
    };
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
