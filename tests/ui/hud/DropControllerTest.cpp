/*
 * Follows rewards from the moment they are granted until they land on their counters. Got grants
 * the items, DropItems or DropItem sends them through the top layer of the HUD, and the visible
 * count rises only as they arrive. The tests watch that layer's children and the numbers a counter
 * shows, also when the flight is cut short or a window opens over it.
 */
#include "ui/hud/drops/DropController.h"

#include "config/items/Drop.h"
#include "config/items/Item.h"
#include "config/items/Items.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/MenuTest.h"
#include "ui/framework/SortingOrders.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/hud/drops/DropTargets.h"
#include "ui/hud/menu/MenuSlider.h"

namespace {
class DropControllerTest : public MenuTest {
protected:
    static constexpr int Tnt = 11;

    /// Each number that the counter of an item shows from now on.
    void Follow(int itemId) {
        // Subscribing also reports the value held at that moment, so the expected lists begin with
        // the number shown before anything lands.
        User().Items->GetReactiveProperty(ItemOf(itemId))->Subscribe(server, [this](int n) {
            shown.push_back(n);
        });
    }

    DropController* drops = DropController::Current();
    std::vector<int> shown;
};
} // namespace

TEST(CoinPiles, ShareTheCountAndLoseNothing) {
    const struct {
        // Zero piles leaves the number to the function. Shares are rounded down and the last pile
        // takes the rest: 25 in three piles gives 8, 8 and 25 - 16 = 9, and 2 in three gives 0, 0,
        // 2. A request for 40 piles ends up with ten. std::vector(5, 20) is five twenties.
        int count, piles;
        std::vector<int> shares;
    } cases[] = {
        {0, 0, {}},         {1, 0, {1}},
        {7, 0, {7}},        {8, 0, {4, 4}},
        {25, 0, {8, 8, 9}}, {100, 0, std::vector(5, 20)},
        {10, 3, {3, 3, 4}}, {1000, 0, std::vector(10, 100)},
        {2, 3, {0, 0, 2}},  {100, 40, std::vector(10, 10)},
    };
    for (const auto& c : cases)
        EXPECT_EQ(DropController::SplitIntoPiles(c.count, c.piles), c.shares) << c.count;
}

TEST_F(DropControllerTest, EachRewardHasItsPlace) {
    using enum DropTargets::Place;
    // Coins and Stars are places within this test, while the other tests pass them as item ids.
    // "Elsewhere" is tried on the rating tab.
    const struct {
        const char* code;
        DropTargets::Place onMainTab, elsewhere;
    } cases[] = {
        {"Money1", Coins, MainTab},
        {"noads", Coins, MainTab},
        {"Star", Stars, MainTab},
        {"live_add", Lives, MainTab},
        {"eternal_lives_1h", Lives, MainTab},
        {"boost_tnt", PlayButton, MainTab},
        {"golden_name", Profile, Profile},
        {"golden_name_1d", Profile, Profile},
        {"frame_gold_1d", Profile, Profile},
        {"virtual_col_tnt", CollectionsTab, CollectionsTab},
        {"card_coll_1_4", CardsTab, CardsTab},
        {"tocken", CardsTab, CardsTab},
    };
    for (const auto& c : cases) {
        const Item& item = *Game::Static->Items->Get(c.code);
        EXPECT_EQ(DropTargets::PlaceOf(item, MenuSlider::TAB_MAIN), c.onMainTab) << c.code;
        EXPECT_EQ(DropTargets::PlaceOf(item, MenuSlider::TAB_RATING), c.elsewhere) << c.code;
    }
}

TEST_F(DropControllerTest, TheCounterRisesPileByPile) {
    const int before = Count(Coins);
    // The coins are granted here, but the counter still shows the old number when Follow
    // subscribes. 100 coins fly as five piles, hence five steps of 20.
    drops->DropItems(Got({{Coins, 100}}));
    Follow(Coins);
    Engine::RunSeconds(3.5);
    EXPECT_EQ(shown, (std::vector{before, before + 20, before + 40, before + 60, before + 80, before + 100}));
    EXPECT_EQ(Game::HUD->HudTopLayer()->ChildCount(), 0u);
}

TEST_F(DropControllerTest, APrizeFliesFromWhereItWasWonToItsCounter) {
    const Vector2 from{-1.5f, 3}, to = drops->GetTargetPosition(ItemOf(Tnt));
    for (const bool needUp : {false, true}) {
        drops->DropItem({Tnt, 1}, Vector3(from), needUp);
        const Ref<Object> prize = Game::HUD->HudTopLayer()->Children().back().Get();
        EXPECT_LT((Vector2(prize->Position()) - from).Length(), 0.01f) << needUp;
        Vector2 last;
        // The Ref turns null when the prize is destroyed, which ends the loop; "last" then holds
        // its final position in the air.
        for (; prize; Engine::Frame()) last = prize->Position();
        EXPECT_LT((last - to).Length(), 1) << needUp;
    }
}

TEST_F(DropControllerTest, WhatLastsFliesWithItsTimeAndNotWithANumber) {
    // A lasting item multiplies its time by the count: two of one hour read "2h", not "x2".
    const struct {
        const char* code;
        int count;
        const char* text;
    } cases[] = {{"boost_tnt", 2, "x2"}, {"eternal_lives_1h", 2, "2h"}, {"eternal_tnt_15m", 1, "15m"}};
    for (const auto& c : cases) {
        drops->DropItem({Game::Static->Items->Get(c.code), c.count});
        const Object* count = Game::HUD->HudTopLayer()->Children().back()->FindBelow("Count");
        EXPECT_TRUE(count->Active()) << c.code;
        EXPECT_EQ(count->Get<Text>()->Get(), c.text);
    }
}

TEST_F(DropControllerTest, AWindowThatOpensCoversWhatIsInTheAir) {
    Game::Windows->OpenScreen<InfoWindow>();
    drops->DropItem({Tnt, 1});
    drops->DropSpecialMoney1(1000, 0, {}, drops->GetTargetPosition(ItemOf(Coins)), false);
    // A flying object without a canvas of its own counts as not covered.
    const auto isCovered = [](const Keep<Object>& flying) {
        const auto* canvas = flying->Get<Canvas>();
        return canvas && canvas->order < SortingOrders::Windows;
    };
    // A reference to the live list, so the loop below sees it shrink as objects land.
    const auto& inTheAir = Game::HUD->HudTopLayer()->Children();
    Engine::RunSeconds(1.5); // some have landed, and shine
    EXPECT_TRUE(std::ranges::none_of(inTheAir, isCovered));

    Game::Windows->OpenScreen<InfoWindow>();
    while (!inTheAir.empty()) {
        EXPECT_TRUE(std::ranges::all_of(inTheAir, isCovered));
        Engine::Frame();
    }
}

TEST_F(DropControllerTest, AFlightThatIsCutOffLosesNothing) {
    // Freeing the HUD comes last, because the round before it still needs the top layer.
    const std::function<void()> cuts[] = {
        [this] { drops->Free(); },
        [] { Utils::RemoveAllChilds(Game::HUD->HudTopLayer()); },
        [] { Game::HUD->Free(); },
    };
    for (const auto& cut : cuts) {
        const int coins = Count(Coins), bombs = Count(Tnt);
        drops->DropItems(Got({{Coins, 500}, {Tnt, 2}}), {}, true);
        Engine::RunSeconds(0.3);
        // After 0.3 seconds the bombs are still in the air, so the cut itself has to bring them to
        // the counter.
        EXPECT_EQ(Count(Tnt), bombs);
        cut();
        Engine::Frame();
        EXPECT_EQ(Count(Coins), coins + 500);
        EXPECT_EQ(Count(Tnt), bombs + 2);
        EXPECT_FALSE(User().Items->IsAnyDropInFlight());
    }
}

TEST_F(DropControllerTest, SpentStarsLeaveTheCounterOneByOne) {
    // Sets the count to 2 whatever it was. With three stars still to leave, the counter starts at
    // 2 + 3 = 5 and loses one for each star that lands.
    Give(Stars, 2 - Count(Stars)); // what is left after the payment
    int landed = 0;
    const auto flown = drops->DropSpecialStar(3, {2, 5}, {},
                                              {.destScale = Vector2{0.8f, 0.8f},
                                               .onDropEnd = {server, [&] { ++landed; }},
                                               .needRemoveStars = true});
    Follow(Stars);
    Engine::RunSeconds(2);
    EXPECT_EQ(shown, (std::vector{5, 4, 3, 2}));
    EXPECT_EQ(landed, 3);
    EXPECT_TRUE(flown.IsResolved());
}
