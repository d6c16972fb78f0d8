#include "PlayerTest.h"

#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/items/Items.h"
#include "net/rules/CardBoxes.h"

/// The chances stand beside the price: they have to be those of the cards that come.
TEST_F(PlayerTest, BoxesKeepTheChancesThatTheyTell) {
    constexpr int card = 95, boxesToOpen = 20000;
    const std::vector<StaticCardCollectionItem*> cards =
        Game::Static->StaticCardCollections->GetAllUnlocked().front()->AllCards();
    const CardBoxes opener(&Profile());
    // Whoever has all cards with at most so many stars; at last, all of them.
    for (int complete = 0; complete <= 3; ++complete) {
        for (const StaticCardCollectionItem* each : cards)
            if (each->Stars == complete) Give(each->Id, 1);
        for (const int count : {1, 2, 3}) {
            std::array<int, 4> drawn{};
            for (int box = 0; box < boxesToOpen; ++box)
                for (const ItemCount& one : opener.GenerateCards(*ItemOf(card), count))
                    ++drawn.at(static_cast<const StaticCardCollectionItem*>(one.Item())->Stars);
            for (const int stars : {1, 2, 3})
                EXPECT_NEAR(opener.ChanceOf(stars, {card, count}),
                            static_cast<double>(drawn.at(stars)) / boxesToOpen / count, 0.02)
                    << stars << " stars of " << count << " cards, complete: " << complete;
        }
    }
}
