/*
 * Fixes the random draw and checks which group number the weights lead to, then that a new
 * StaticData takes group 1 and that Preferences hold it.
 */
#include "ConfigTest.h"
#include "config/groups/GroupsProbability.h"
#include "engine/data/Preferences.h"

using GroupsTest = ConfigTest;

TEST_F(GroupsTest, NewPlayersAreDrawnByWeight) {
    using Map = GroupsProbability::Map;
    const Map half{{"a", {1, 50}}, {"b", {2, 50}}};
    const Map closed{{"closed", {2, 0}}, {"main", {1, 100}}};
    // With weights of 50 and 50 the border lies at 0.5, and an entry of weight 0 is passed over
    // even at draw 0.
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
