/*
 * Checks the geometry and the order of rewards without opening a window. The arc splits a number
 * of rewards into rows, names the middle index of each odd row and moves coins and lives there;
 * the grid and the fan place cards. The list merges what the player got into the entries to be
 * shown and tells how much a doubling adds to each of them.
 */
#include "ui/windows/reward/RewardLayout.h"

#include "PlayerTest.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "ui/windows/reward/RewardList.h"

#include <numbers>

namespace {
class RewardLayoutTest : public PlayerTest {
protected:
    static constexpr int Life = 3, Line = 10, Tnt = 11, QuarterOfLives = 33, HourOfLives = 34, Box = 95;

    static std::vector<int> Ids(const std::vector<ItemCount>& list) {
        std::vector<int> ids;
        for (const ItemCount& entry : list) ids.push_back(entry.Item()->Id);
        return ids;
    }

    RewardArc arc;
};
} // namespace

TEST_F(RewardLayoutTest, RewardsStandOnTheArc) {
    struct Place {
        float degrees, extraScale, rowY;
    };
    // Each row of the table is one number of rewards. Four of them stand in two rows, three raised
    // by 170 and one lowered by 110.
    const std::vector<Place> cases[] = {
        {{0, 0.4f, 0}},
        {{-13.5f, 0.2f, 0}, {13.5f, 0.2f, 0}},
        {{-21, 0, 0}, {0, 0.4f, 0}, {21, 0, 0}},
        {{-21, 0, 170}, {0, 0.4f, 170}, {21, 0, 170}, {0, 0.4f, -110}},
        {{-30, 0, 0}, {-15, 0.2f, 0}, {0, 0.4f, 0}, {15, 0.2f, 0}, {30, 0, 0}},
    };
    for (const auto& expected : cases) {
        const auto places = arc.Places(static_cast<int>(expected.size()), -455);
        ASSERT_EQ(places.size(), expected.size());
        for (std::size_t i = 0; i < places.size(); ++i) {
            SCOPED_TRACE(std::to_string(i) + " of " + std::to_string(places.size()));
            const float angle = expected[i].degrees * std::numbers::pi_v<float> / 180;
            EXPECT_NEAR(places[i].position.x, 200 * 5.3f * std::sin(angle), 0.01);
            // At angle 0 this gives 1206 - 840 = 366 for the base of -455, before the offset of
            // the row.
            EXPECT_NEAR(places[i].position.y, 200 * 6.03f * std::cos(angle) - 840 + expected[i].rowY, 0.01);
            EXPECT_NEAR(places[i].scale, expected[i].extraScale, 0.001);
        }
    }
}

TEST_F(RewardLayoutTest, ANearlyFullLastRowIsSplit) {
    using List = std::vector<int>;
    // Centres are indexes into the whole list, and a row of even length has none. Nine rewards
    // stand as 5, 3 and 1 rather than 5 and 4, so the middles are 2, 5 + 1 = 6 and 8.
    for (const auto& [count, rows, centres] : {std::tuple{0, List{}, List{}},
                                               {2, {2}, {}},
                                               {4, {3, 1}, {1, 3}},
                                               {6, {5, 1}, {2, 5}},
                                               {7, {5, 2}, {2}},
                                               {9, {5, 3, 1}, {2, 6, 8}},
                                               {10, {5, 5}, {2, 7}}}) {
        EXPECT_EQ(arc.Rows(count), rows) << count;
        EXPECT_EQ(arc.GetCenterPositions(count), centres) << count;
    }
}

TEST_F(RewardLayoutTest, CoinsAndLivesTakeTheMiddles) {
    using List = std::vector<int>;
    // Two rewards have no middle and stay as they are. With three, coins win the only middle over
    // a life; with four, coins take index 1 and the life takes index 3. The others keep their
    // order.
    for (const auto& [given, sorted] : {std::pair<List, List>{{Coins, Tnt}, {Coins, Tnt}},
                                        {{Coins, Tnt, Line}, {Tnt, Coins, Line}},
                                        {{Life, Tnt, Coins}, {Life, Coins, Tnt}},
                                        {{Coins, Tnt, Life, Line}, {Tnt, Coins, Line, Life}}}) {
        std::vector<ItemCount> rewards;
        for (const int id : given) rewards.emplace_back(id, 1);
        EXPECT_EQ(Ids(arc.MakeHardCenter(rewards)), sorted);
    }
}

TEST_F(RewardLayoutTest, TheGridOfCardsShrinksButNeverGrows) {
    const CardGrid grid;
    EXPECT_EQ(grid.Places(1, {2000, 2000}).front().position, Vector2());
    EXPECT_EQ(grid.Places(1, {2000, 2000}).front().scale, 1);

    const auto five = grid.Places(5, {623, 2000}); // three columns are 1046 wide
    // The scale is 523 / 1046, so 100 of the given width stays free. The fifth card stands in the
    // middle column, as the second row fills from the left.
    EXPECT_FLOAT_EQ(five[0].scale, 0.5f);
    EXPECT_FLOAT_EQ(five[0].position.x, -523.f / 3);
    EXPECT_FLOAT_EQ(five[0].position.y, 413.f / 4);
    EXPECT_EQ(five[4].position, (Vector2{0, -413.f / 4}));
}

TEST_F(RewardLayoutTest, TheFanLeavesAPairBehindAtEachStage) {
    const CardFan fan;
    EXPECT_EQ(CardFan::Stages(1), 0);
    EXPECT_EQ(CardFan::Stages(8), 4);
    // Odd cards turn one way and even ones the other, 12 degrees more at each stage. Card 8 is at
    // stage 4: 4 * -12 = -48 degrees, and 0.93 to the fourth power is 0.748.
    for (const auto& [card, turn, scale] :
         {std::tuple{0, 0.f, 1.f}, {1, 12.f, 0.93f}, {2, -12.f, 0.93f}, {8, -48.f, 0.74805201f}}) {
        const RewardPlace place = fan.Place(card, CardFan::Stages(9));
        EXPECT_FLOAT_EQ(place.turn, turn);
        EXPECT_NEAR(place.scale, scale, 1e-5);
        EXPECT_LE(place.position.x * turn, 0) << "a card leans outwards";
    }
}

TEST_F(RewardLayoutTest, EqualItemsMergeAndCardsGoIntoOneBox) {
    // The box takes the place of the first card and counts both, while an entry with count 0 is
    // dropped.
    const auto list = RewardList::Of({{Tnt, 1}, {201, 1}, {Coins, 5}, {Tnt, 2}, {202, 1}, {Line, 0}});
    EXPECT_EQ(Ids(list.items), (std::vector{Tnt, Box, Coins}));
    EXPECT_EQ(list.items[0].Count, 3);
    EXPECT_EQ(list.items[1].Count, 2);
    EXPECT_EQ(list.cards.size(), 2u);
    EXPECT_EQ(RewardList::Of({{QuarterOfLives, 2}}).items.front().Item()->Value, 1800);
}

TEST_F(RewardLayoutTest, ADoublingReachesEveryEntryAlsoFoldedTime) {
    // The 40 extra are shared out by what each entry already has, 10 and 30; coins were not raised
    // and get 0.
    EXPECT_EQ(RewardList::Raises({{Tnt, 10}, {Coins, 7}, {Tnt, 30}}, {{Tnt, 40}}), (std::vector{10, 0, 30}));
    const std::vector<ItemCount> time{{QuarterOfLives, 1}, {HourOfLives, 1}};
    // A quarter and an hour fold into one entry of count 1, so doubling both raises it by 1, not
    // by 2.
    EXPECT_EQ(RewardList::Raises(RewardList::Of(time).items, time), std::vector{1});
}
