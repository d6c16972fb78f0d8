/*
 * Checks how lists of item counts are merged, split and shown, and how items answer questions
 * about what the player holds. The fixture loads a small table of items, while SomePlayer answers
 * the models' calls for level, amounts and viewed marks from plain fields. A test therefore sets
 * those fields first and then asks the items. For timed items and multipliers the amount held is
 * the moment at which they end, not a quantity. The last test stands apart and reads a record of
 * its own.
 */
#include "ConfigTest.h"
#include "SomePlayer.h"
#include "config/items/ItemCountExtension.h"
#include "config/items/Undefinable.h"

#include "config/items/Item.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "config/levels/LevelData.h"
#include "foundation/GameTime.h"

namespace {
using testing::ElementsAre;
using List = ItemCountExtension::List;

class ItemsTest : public ConfigTest {
protected:
    // The player member is built before this body runs, so its answers are already in place while
    // the tables load. Profile entry 1 repeats the number of Money1 on purpose.
    ItemsTest() {
        Load(R"({"items":{
            "1":{"id":1,"#id":"Money1"}, "2":{"id":2,"#id":"Star"}, "3":{"id":3,"#id":"Live"},
            "6":{"id":6,"#id":"eternal_lives"}, "10":{"id":10,"#id":"boost_tnt","eternal_boost":"eternal_tnt"},
            "11":{"id":11,"#id":"eternal_tnt"}, "12":{"id":12,"#id":"tnt_hour","time_item":"eternal_tnt","val":3600},
            "33":{"id":33,"#id":"lives_1","time_item":"eternal_lives","val":3600,"icon":"hour"},
            "34":{"id":34,"#id":"lives_2","time_item":"eternal_lives","val":7200},
            "50":{"id":50,"#id":"x1","type":"reward_mult","val":1},
            "51":{"id":51,"#id":"x2","type":"reward_mult","val":2},
            "52":{"id":52,"#id":"x3","type":"reward_mult","val":3}},
          "profile":{
            "101":{"id":101,"#id":"late","type":"avatar","min_level":20}, "102":{"id":102,"#id":"free","type":"avatar"},
            "103":{"id":103,"#id":"early","type":"avatar","min_level":5},
            "104":{"id":104,"#id":"won","type":"avatar","need_to_get":1},
            "105":{"id":105,"#id":"frame_gold","type":"frame"}, "1":{"id":1,"#id":"twice"}}})");
    }
    // Turns each entry into its name and count, such as "Money1 10", so that one comparison covers
    // content and order.
    static std::vector<std::string> Texts(const List& list) {
        std::vector<std::string> texts;
        for (const ItemCount& each : list)
            texts.push_back(each.Item()->ModelId + " " + std::to_string(each.Count));
        return texts;
    }
    static Item* Get(int id) { return Game::Static->Items->Get(id); }
    // Replaces the amount instead of adding to it. It takes 64 bits because timed items store a
    // moment here.
    void Give(int id, std::int64_t count) { player.items[id] = count; }

    SomePlayer player;
};
} // namespace

TEST_F(ItemsTest, RewardsAreAddedUp) {
    // The Star entry with count 0 shows when clearing happens: merging an empty list leaves it
    // alone, merging anything else removes it.
    List origin{{1, 5}, {2, 0}};
    EXPECT_EQ(&ItemCountExtension::MergeItemCounts(origin, {}), &origin);
    EXPECT_EQ(origin.size(), 2u) << "nothing to add, nothing to clear";
    // Money1 becomes 5 + 3 + 2 = 10, as a repeated item in the added list counts each time.
    ItemCountExtension::MergeItemCounts(origin, {{1, 3}, {3, 1}, {1, 2}});
    EXPECT_THAT(Texts(origin), ElementsAre("Money1 10", "Live 1"));
    // A negative count takes away, and an entry that reaches 0 leaves the list.
    ItemCountExtension::MergeItemCounts(origin, {{1, -10}});
    EXPECT_THAT(Texts(origin), ElementsAre("Live 1"));

    List purse{{1, 3}, {2, 1}};
    // Extract moves at most what is there: 5 are wanted, 3 are held, so 3 come out and the emptied
    // entry disappears from the purse.
    EXPECT_THAT(Texts(ItemCountExtension::Extract(purse, {{1, 5}})), ElementsAre("Money1 3"));
    EXPECT_THAT(Texts(purse), ElementsAre("Star 1"));
    purse = {{1, 8}};
    EXPECT_THAT(Texts(ItemCountExtension::Extract(purse, {{1, 5}})), ElementsAre("Money1 5"));
    EXPECT_THAT(Texts(purse), ElementsAre("Money1 3"));

    Give(1, 40);
    // The two demands are not summed, which would give 140 - 40 = 100. Against the 40 held, the
    // first lacks 60 and the second nothing.
    EXPECT_THAT(Texts(ItemCountExtension::PlayerNeededAmount({{1, 100}, {1, 40}})), ElementsAre("Money1 60"));
}

TEST_F(ItemsTest, SecondsOfOneTimedItemBecomeOneEntry) {
    // Items 33 and 34 both prolong eternal_lives, by 3600 and 7200 seconds, while item 12 is the
    // one entry that prolongs eternal_tnt.
    const List list{{1, 2}, {33, 1}, {12, 1}, {1, 3}, {34, 1}, {2, 0}};
    EXPECT_THAT(Texts(ItemCountExtension::GetUniqueItemCounts(list, false)),
                ElementsAre("Money1 5", "lives_1 1", "tnt_hour 1", "lives_2 1"));
    const List merged = ItemCountExtension::GetUniqueItemCounts(list, true);
    ASSERT_EQ(merged.size(), 3u);
    EXPECT_EQ(merged[1].Item(), Get(12)) << "alone in its kind";
    // One hour and two hours become a single entry of 10800 seconds. It takes the icon of lives_1
    // and stands behind tnt_hour, although lives_1 came earlier in the list.
    EXPECT_EQ(merged[2].Item()->Value, 3 * 3600);
    EXPECT_EQ(merged[2].Item()->IconReplace, "hour");
    EXPECT_THAT(merged[2].GetCountAsText(), testing::StartsWith("∞ "));
}

TEST_F(ItemsTest, CountsReadAsTheirItemsDo) {
    // Money shows the bare number and a booster gets an x. A count of 0 and the unknown item 999
    // both give an empty text.
    const std::tuple<int, int, bool, const char*> cases[] = {{1, 1500, false, "1500"}, {10, 3, false, "x3"},
                                                             {10, 1, false, "x1"},     {10, 1, true, ""},
                                                             {10, 0, false, ""},       {999, 5, false, ""}};
    for (const auto& [id, count, hideIfOne, text] : cases)
        EXPECT_EQ(ItemCount(id, count).GetCountAsText(hideIfOne), text);
}

TEST_F(ItemsTest, WhatThePlayerHasAlreadyIsReplaced) {
    GameTime::UpdateFromServer(1'000'000);
    GameTime::MarkNotActual();
    const std::int64_t now = GameTime::Now();
    // A booster counts as held from 1 upwards. A timed item counts while its end lies ahead, so an
    // end equal to now is already over.
    for (const auto& [item, held, replaced] : {std::tuple<int, std::int64_t, bool>{10, 0, false},
                                               {10, 1, true},
                                               {11, now, false},
                                               {11, now + 5, true}}) {
        ItemCount reward(item, 1);
        reward.AlternativeItemCount = std::make_shared<ItemCount>(1, 50);
        Give(item, held);
        EXPECT_EQ(reward.CheckAlternatives().ItemId, replaced ? 1 : item) << item << ": " << held;
    }
    EXPECT_EQ(Get(11)->CorrespondingBoost(), nullptr)
        << "only what prolongs a timed item stands for a booster";
}

TEST_F(ItemsTest, TheStrongestRunningMultiplierCounts) {
    const std::int64_t now = GameTime::Now();
    Item* best = nullptr;
    // The call comes first and best is looked at after it, because || evaluates from left to
    // right.
    EXPECT_FALSE(Game::Static->Items->HasRewardMultiplier(best) || best);
    Give(50, now + 9);
    // A running multiplier of 1 changes nothing and gives false, yet best still names it. Callers
    // must go by the result, not by the pointer.
    EXPECT_FALSE(Game::Static->Items->HasRewardMultiplier(best));
    EXPECT_EQ(best, Get(50));
    Give(51, now + 9);
    Give(52, now + 9);
    EXPECT_TRUE(Game::Static->Items->HasRewardMultiplier(best));
    EXPECT_EQ(best, Get(52));
}

TEST_F(ItemsTest, AvatarsThatCanBeWornComeFirst) {
    player.level = 10;
    std::vector<std::string> icons;
    for (const auto& avatar : Game::Static->Items->GetAvatars(true)) icons.push_back(avatar->IconPath());
    // At level 10 the avatar for level 20 and the one that must be won go to the end. The default
    // avatar has no entry in the loaded table, and the frame is left out for its type.
    EXPECT_THAT(icons, ElementsAre("img/profile/ava_default", "img/profile/early", "img/profile/free",
                                   "img/profile/late", "img/profile/won"));
    const auto unseen = [](int id) { return static_cast<StaticProfileItem*>(Get(id))->IsUnseen(); };
    EXPECT_TRUE(unseen(103));
    // Avatar 101 is still locked and 102 never had a level to reach, so neither is news to the
    // player. Avatar 103 was opened by level 5.
    EXPECT_FALSE(unseen(101) || unseen(102));
    static_cast<StaticProfileItem*>(Get(103))->SetViewed(true);
    EXPECT_FALSE(unseen(103));
    EXPECT_EQ(Get(1)->ModelId, "Money1") << "a number that is taken stays with its first item";
    EXPECT_TRUE(log->Has("Two items have the number 1"));
}

namespace {
struct WithUndefinable {
    Undefinable<int> Amount;
    RECORD(WithUndefinable);
};
RECORD_FIELDS(WithUndefinable, KEY("amount", Amount).As(UndefinableConverter));
} // namespace

// A missing key leaves the field without a value. Any value in the text makes reading throw, and
// writing throws even when nothing was set.
TEST(UndefinableTest, HasNoFormInJson) {
    EXPECT_FALSE(ReadJson<WithUndefinable>("{}").Amount.HasValue);
    EXPECT_ANY_THROW(ReadJson<WithUndefinable>(R"({"amount": 1})"));
    EXPECT_ANY_THROW(WriteJson(WithUndefinable()));
}
