/*
 * Checks what a drop gives: one entry picked by weight when its condition is 1, otherwise each
 * entry by its own chance in percent, with nested drops unfolded in place. The fixture loads eight
 * small drops and DrawAlways fixes the draw, so results can be worked out by hand. Two tests load
 * tables of their own, with long or branching chains. The last goes through a chest built on drop
 * 1.
 */
#include "config/items/Drop.h"
#include "ConfigTest.h"
#include "SomePlayer.h"
#include "config/Settings.h"
#include "config/SettingsRecords.h"
#include "config/items/Drops.h"

namespace {
using testing::ElementsAre;

class DropTest : public ConfigTest {
protected:
    DropTest() {
        Load(R"({"items":{"1":{"id":1,"#id":"Money1"},"2":{"id":2,"#id":"two"},"3":{"id":3,"#id":"three"},
                          "9":{"id":9,"#id":"late","min_level":20}},
          "drops":{
            "1":{"condition":1,"it":{"1":"items:1","2":"items:2"},"cnt":{"1":5,"2":1},"prc":{"1":25,"2":75}},
            "2":{"condition":1,"it":{"1":"items:9","2":"items:2"},"cnt":{"1":1,"2":1},"prc":{"1":90,"2":10}},
            "3":{"condition":1,"it":{"1":"items:2","2":"items:1"},"cnt":{"1":1,"2":1},"prc":{"1":0,"2":0}},
            "4":{"it":{"1":"items:1","2":"items:2","3":"items:3"},"cnt":{"1":7,"2":1,"3":1},"prc":{"1":100,"2":50,"3":10}},
            "5":{"it":{"1":"items:3","2":"drops:1","3":"items:2"},"cnt":{"1":1,"2":null,"3":2},"prc":{"1":100,"2":100,"3":100}},
            "6":{"condition":1,"it":{"1":"drops:4"},"cnt":{"1":1},"prc":{"1":1}},
            "7":{"it":{"1":"items:1","2":"drops:8"},"cnt":{"1":3,"2":1},"prc":{"1":100,"2":100}},
            "8":{"it":{"1":"drops:7"},"cnt":{"1":1},"prc":{"1":100}}}})");
    }
    // Keeps the order of the items and a space after each: 5 of item 1 and 1 of item 2 give "1x5
    // 2x1 ", and no items an empty text.
    static std::string Text(const std::vector<ItemCount>& items) {
        std::string text;
        for (const ItemCount& each : items)
            text += std::to_string(each.ItemId) + "x" + std::to_string(each.Count) + " ";
        return text;
    }
    static const Drop* Get(int id) { return Game::Static->Drops->GetDrop(id); }
};
} // namespace

TEST_F(DropTest, FixedDrawsGiveFixedDrops) {
    // A row holds the drop, the draw, the player's level and the result. Drop 1 weighs 25 to 75,
    // so 0.25 still picks its first entry and 0.26 the second. Below level 20 item 9 is passed
    // over, so even draw 0 gives item 2. In drop 4 a draw of 0.42 is within the chances 100 and
    // 50, but not 10.
    const std::tuple<int, double, int, const char*> cases[] = {
        {1, 0, 1, "1x5 "},         {1, 0.25, 1, "1x5 "}, {1, 0.26, 1, "2x1 "},      {1, 1, 1, "2x1 "},
        {2, 0, 10, "2x1 "},        {2, 0, 20, "9x1 "},   {3, 0.7, 1, "2x1 "},       {4, 0.42, 1, "1x7 2x1 "},
        {4, 0, 1, "1x7 2x1 3x1 "}, {4, 1, 1, "1x7 "},    {5, 0, 1, "3x1 1x5 2x2 "}, {6, 0.42, 1, "1x7 2x1 "},
        {7, 0.5, 1, "1x3 "},
    };
    for (const auto& [id, draw, level, items] : cases) {
        DrawAlways(draw);
        EXPECT_EQ(Text(Get(id)->GenerateForUser(level)), items) << "drop " << id << ", draw " << draw;
    }
    EXPECT_TRUE(log->Has("Drop 8 leads back to drop 7"));
}

TEST_F(DropTest, ALongChainAndADropNumberedZeroAreSound) {
    std::string drops = R"("0":{"it":{"1":"items:1"},"cnt":{"1":5},"prc":{"1":100}})";
    // Drop 100 ends the chain with item 2, which has to come up through all hundred drops to be
    // given by drop 1.
    for (int id = 1; id <= 100; ++id) {
        const std::string next = id == 100 ? "items:2" : "drops:" + std::to_string(id + 1);
        drops +=
            ",\"" + std::to_string(id) + R"(":{"it":{"1":")" + next + R"("},"cnt":{"1":1},"prc":{"1":100}})";
    }
    Load(R"({"items":{"1":{"id":1},"2":{"id":2}},"drops":{)" + drops + "}}");
    EXPECT_EQ(Text(Get(0)->GenerateForUser(1)), "1x5 ");
    EXPECT_EQ(Text(Get(1)->GenerateForUser(1)), "2x1 ");
    EXPECT_EQ(Text(Get(1)->GetItems(true, true)), "2x1 ");
    EXPECT_FALSE(log->Has("leads back to drop 0"));
}

TEST_F(DropTest, WhatLeadsTooFarOrUnfoldsToTooMuchIsCutOff) {
    // Uncut, the second chain would give 120,000 items, two for each drop. In the third each drop
    // leads on twice, so the paths double at each step, to about 2^40.
    for (const auto& [count, leadsOnTwice] : {std::pair(300, false), {60'000, false}, {40, true}}) {
        std::string drops = R"("0":null)";
        for (int id = 1; id <= count; ++id) {
            const std::string next = "drops:" + std::to_string(id + 1);
            drops += ",\"" + std::to_string(id) + R"(":{"it":{"1":"items:1","2":")" + next + R"(","3":")" +
                     (leadsOnTwice ? next : "items:2") +
                     R"("},"cnt":{"1":1,"2":1,"3":1},"prc":{"1":100,"2":100,"3":100}})";
        }
        Load(R"({"items":{"1":{"id":1},"2":{"id":2}},"drops":{)" + drops + "}}");
        const std::size_t given = Get(1)->GenerateForUser(1).size();
        EXPECT_TRUE(given > 0 && given <= 10'000) << given << " of " << count << " drops";
        EXPECT_FALSE(Get(1)->GetAllItems().empty());
    }
}

TEST_F(DropTest, TellsWhatMayBeInIt) {
    EXPECT_EQ(Text(Get(5)->GetItems()), "3x1 2x2 ");
    EXPECT_EQ(Text(Get(5)->GetItems(true, false)), "1x5 ");
    EXPECT_EQ(Text(Get(5)->GetItems(false, true)), "3x1 2x1 2x2 ");
    // Unfolded, drop 5 has four entries, 3x1, 1x5, 2x1 and 2x2, but item 2 is among them twice.
    EXPECT_EQ(Get(5)->GetAllItems().size(), 3u);
    EXPECT_TRUE(Get(8)->GetAllItems().empty()) << "its only entry was cut off";
    EXPECT_EQ(Get(4)->GetMoney1(), 7);
    EXPECT_EQ(Get(5)->GetMoney1(), 0);
}

TEST_F(DropTest, ABonusChestGivesWhatItShowed) {
    const auto chest = ReadJson<BonusChestSettings>(R"({"drop":1,"tm":3600})");
    GameTime::MarkNotActual();
    const std::int64_t now = GameTime::Now();
    SomePlayer player;
    // A wait of exactly tm is not enough: 3600 fails and 3601 passes, as does a last time that
    // lies 3601 ahead.
    player.lastBalloon = now - 3600;
    EXPECT_FALSE(chest.IsAvailbleByTime());
    for (const int shownAgo : {3601, -3601}) { // the clock was set back
        player.lastBalloon = now - shownAgo;
        EXPECT_TRUE(chest.IsAvailbleByTime()) << shownAgo;
    }

    DrawAlways(0);
    EXPECT_EQ(chest.RewardCount(), 5);
    // A new draw would now give 2x1. The chest keeps what it drew for RewardCount until
    // lastBalloon changes.
    DrawAlways(1);
    EXPECT_EQ(Text(chest.Reward()), "1x5 ") << "the same chest";
    player.lastBalloon = now;
    EXPECT_EQ(Text(chest.Reward()), "2x1 ") << "the next one";
}
