/*
 * Feeds small JSON tables to the config types and checks the rules they apply. Lesson steps and
 * chip conditions are parsed directly, while wheels, bank, shop and cards go through Load and are
 * fetched from Game::Static. SomePlayer or a replaced answer gives the player's state, which the
 * tests change between queries on the same loaded tables.
 */
#include "ConfigTest.h"
#include "SomePlayer.h"
#include "config/bank/ShopItem.h"
#include "config/bank/StaticBankItem.h"
#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/events/StaticWheel.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "config/progress/LocationTutorData.h"
#include "config/progress/NeedWaitChipChecker.h"
#include "core/ChipType.h"
#include "core/GameLocalization.h"
#include "foundation/GameTime.h"

namespace {
using testing::ElementsAre;

template <class T>
Keep<T> Read(std::string_view json) {
    const auto record = Make<T>();
    ReadJsonInto(json, record.Get(), kindOf<T>, {});
    return record;
}

class TablesTest : public ConfigTest {
protected:
    static std::string Text(const std::vector<ItemCount>& items) {
        std::string text;
        for (const ItemCount& each : items)
            text += std::to_string(each.ItemId) + "x" + std::to_string(each.Count) + " ";
        return text;
    }
};
} // namespace

TEST_F(TablesTest, LessonsAreReadAsTheyAreMeant) {
    using enum TutorShowPanels;
    const auto panels = [](std::string_view json) { return ReadJson<LocationTutorData>(json).ShowPanels(); };
    // Pers is there by default until NoPers takes it out. Names match in any case, "2" is read as
    // the number of a panel, here Moves, and a word that is no panel is dropped.
    EXPECT_THAT(panels("{}"), ElementsAre(Pers));
    EXPECT_THAT(panels(R"({"show_panels":["goal"]})"), ElementsAre(Goal, Pers));
    EXPECT_THAT(panels(R"({"show_panels":["NoPers","Goal","2","nothing"]})"), ElementsAre(Goal, Moves));

    const auto step =
        ReadJson<LocationTutorData>(R"({"show_chips":["BLUE","blond","tnt"],"click_panel":"boost2",
        "need_wait":0,"inter_tiles":{"mode":1,"positions":[{"x":2,"y":3},{"x":3,"y":4}]}})");
    EXPECT_THAT(step.ShowChips(), ElementsAre(ChipType::BLUE, ChipType::TNT));
    EXPECT_EQ(step.ClickPanel(), Boost2);
    EXPECT_FALSE(step.ArrowPanel() || step.NeedWait() || step.NeedWaitChipChecker());
    EXPECT_TRUE(step.ShowMove());
    // Mode 1 takes the two positions as corners and fills the rectangle: x 2 to 3 and y 3 to 4
    // give four tiles. Mode Move leaves just the two.
    EXPECT_THAT(step.InterTiles()->Positions,
                ElementsAre(Vector2Int{2, 3}, Vector2Int{2, 4}, Vector2Int{3, 3}, Vector2Int{3, 4}));
    EXPECT_EQ(ReadJson<LocationTutorData>(
                  R"({"inter_tiles":{"mode":"Move","positions":[{"x":2,"y":3},{"x":3,"y":4}]}})")
                  .InterTiles()
                  ->Positions.size(),
              2u);
}

TEST_F(TablesTest, LessonsWaitForChips) {
    // The board: a cookie in state 2 with parameter 1, and an egg.
    const NeedWaitChipChecker::HasChip board = [](ChipType type, const NeedWaitChipChecker::ChipTest& test) {
        return (type == ChipType::COOKIE && test(2, 1)) || (type == ChipType::EGG && test(0, 0));
    };
    // The board's value stands left of the sign: state 2 passes "<=" 2 but fails "<" 2, and
    // parameter 1 fails ">=" 2. An empty list passes, as does a chip name that is not known.
    const std::pair<const char*, bool> cases[] = {
        {R"([])", true},
        {R"([{"chip":"dragon"}])", true},
        {R"([{"chip":"milk"}])", false},
        {R"([{"chip":"cookie"},{"chip":"EGG"}])", true},
        {R"([{"chip":"cookie","state":2,"state_mode":"<="}])", true},
        {R"([{"chip":"cookie","state":2,"state_mode":"<"}])", false},
        {R"([{"chip":"cookie","state":2,"state_mode":"=="}])", true},
        {R"([{"chip":"cookie","state":1,"state_mode":">","param":1}])", true},
        {R"([{"chip":"cookie","param":2,"param_mode":">="}])", false},
    };
    for (const auto& [data, there] : cases)
        EXPECT_EQ(NeedWaitChipChecker(ReadJson<std::vector<NeedWaitChipData>>(data)).Check(board), there)
            << data;
}

TEST_F(TablesTest, WheelsFitTheLevel) {
    Load(
        R"({"items":{"1":{"id":1,"#id":"Money1"},"2":{"id":2,"#id":"two"}},"wheel_levels":{"1":{"price":{"id":1,"cnt":9},"sect":[
        {"slevel":1,"elevel":9,"item":{"id":1,"cnt":5}}, {"slevel":10,"item":{"id":1,"cnt":3}},
        {"slevel":10,"elevel":20,"item":{"id":2,"cnt":1}}]}}})");
    SomePlayer player;
    // Level 9 is the last of the first section, and 10 opens the other two. The section without
    // elevel has no upper end, so it is the one left at 21.
    for (const auto& [level, sections] : std::map<int, std::size_t>{{9, 1}, {10, 2}, {20, 2}, {21, 1}}) {
        player.level = level;
        EXPECT_EQ(Game::Static->Wheels->NotPayedWheel()->Sections.size(), sections) << level;
    }
    EXPECT_FALSE(Game::Static->Wheels->PayedUserWheel());

    std::vector<int> counts;
    // 5, 3 and 1 become 7.5, 4.5 and 1.5, rounded to 8, 4 and 2, in a wheel of its own.
    const auto richer = Game::Static->Wheels->Get(1)->GetWheelWithMultipliedRewards(1.5f, 2);
    for (const WheelSection& each : richer->Sections) counts.push_back(each.Reward.Count);
    EXPECT_THAT(counts, ElementsAre(8, 4, 2)) << "halves go to the even number";
    EXPECT_EQ(Game::Static->Wheels->Get(1)->Sections[0].Reward.Count, 5);
}

TEST_F(TablesTest, TheBankSellsWhatTheNetworkHas) {
    Load(R"({"items":{"1":{"id":1,"#id":"Money1"}},
        "drops":{"5":{"it":{"1":"items:1"},"cnt":{"1":70},"prc":{"1":100}}},
        "bank":{"3":{"sn_data":{"and_ru":{"items":[{"id":1,"cnt":5}]}}},
                "4":{"sn_data":{"and_ru":{"drop":5}}},
                "5":{"sn_data":{"and_ru":{"drop":6,"items":[{"id":1,"cnt":8}]}}},
                "6":{"sn_data":{"other":{"drop":5}}}, "7":{}}})");
    // Position 3 lists its items, and 4 takes the 70 of drop 5. Position 5 names drop 6, which is
    // not in the table, so its own items are used instead. Position 6 has data for another network
    // and 7 has none, so neither is sold.
    const std::tuple<int, bool, const char*> cases[] = {
        {3, true, "1x5 "}, {4, true, "1x70 "}, {5, true, "1x8 "}, {6, false, ""}, {7, false, ""}};
    for (const auto& [id, sold, items] : cases) {
        const StaticBankItem* position = Game::Static->Bank->Get(id);
        EXPECT_EQ(position->Id, id);
        EXPECT_EQ(position->SnAlowed(), sold) << id;
        EXPECT_EQ(Text(position->Items()), items) << id;
    }
    EXPECT_TRUE(log->Has("No drop 6 for bank item id 5"));
}

TEST_F(TablesTest, TheShopKnowsThePlayersState) {
    Load(R"({"items":{"1":{"id":1},"2":{"id":2}},"shop":{
        "8":{"id":8,"item":1,"cnt":3,"it_in":[{"id":1,"cnt":9}],"item_state":{"fan":2,"guest":2},"cnt_state":{"fan":4}}}})");
    const ShopItem* entry = Game::Static->Shop->Get(8);
    // Item and count are replaced separately: fan changes both, guest changes the item and keeps
    // the count of 3, and the empty state keeps both.
    for (const auto& [state, bought, item, count] :
         {std::tuple("fan", "2x4 ", 2, 4), std::tuple("guest", "1x3 ", 2, 3), std::tuple("", "1x3 ", 1, 3)}) {
        EXPECT_EQ(Text({entry->GetItemCountByState(state)}), bought) << state;
        EXPECT_EQ(entry->GetItemByState(state)->Id, item) << state;
        EXPECT_EQ(entry->GetCountByState(state), count) << state;
        EXPECT_EQ(Game::Static->Shop->GetByItem(Game::Static->Items->Get(item), state), entry);
    }
    // The search goes by the item the state leads to, and for a fan entry 8 holds item 2.
    EXPECT_EQ(Game::Static->Shop->GetByItem(Game::Static->Items->Get(1), "fan"), nullptr);
}

TEST_F(TablesTest, CardsOpenWithPlaces) {
    Load(
        R"({"card_collections":{"1":{"id":1,"type":"start"},"2":{"id":2,"type":"location"},"5":{"id":5,"type":"location"}},
        "card_collection_items":{"21":{"id":21,"card_colls":2},"20":{"id":20,"card_colls":2}},
        "locations":{"3":{"id":3,"unlock_card_colls":[2]},"4":{"id":4}}})");
    Game::Localization->Load({{"need_location", "Come to @1"}, {"location_4", "the yard"}});
    const StaticCardCollection* cards = Game::Static->StaticCardCollections->Get(2);
    static int finished;
    const auto player =
        StaticCardCollection::IsLocationFinished.AnswerInstead([](int id) { return id <= finished; });
    // Location 3 names collection 2, so the collection opens once 3 is finished, and its locker
    // text sends the player to the place after it, 4. The loop leaves finished at 4, so all three
    // collections are open below.
    for (finished = 2; finished <= 3; ++finished) EXPECT_EQ(cards->IsUnlocked(), finished == 3);
    EXPECT_EQ(cards->GetLockerText(), "Come to the yard");
    EXPECT_EQ(Game::Static->StaticCardCollections->GetAllUnlocked().size(), 3u);
    EXPECT_EQ(Game::Static->StaticCardCollections->Get(5)->GetLockerText(), "");

    ASSERT_EQ(cards->AllCards().size(), 2u);
    EXPECT_EQ(cards->AllCards()[0]->Id, 20);
    SomePlayer owner;
    owner.items[20] = 1;
    // One of the two cards is still to be found, so the collection is listed; those without cards
    // are not.
    EXPECT_THAT(Game::Static->StaticCardCollections->GetAllNeedCards(), ElementsAre(cards));
    owner.items[21] = 1;
    EXPECT_TRUE(cards->IsCompleted());
}
