/*
 * Turns a raw list of rewards into the one that windows show, and works out how far an extra
 * reward raises the shown counts. Of and ItemsOf both start from Merged, so they see the same
 * entries; Of then gathers the cards into one box, while ItemsOf drops them.
 */
#include "ui/windows/reward/RewardList.h"

#include "config/StaticData.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/items/ItemCountExtension.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/core/Log.h"

namespace {
std::vector<ItemCount> Merged(const std::vector<ItemCount>& rewards) {
    std::vector<ItemCount> merged =
        ItemCountExtension::GetUniqueItemCounts(ItemCountExtension::CheckAlternatives(rewards), true);
    // The view of an item that gives time shows no count, so 2 x 15 minutes must become one item of 30
    // minutes.
    for (ItemCount& entry : merged)
        if (const Item* item = entry.Item(); item->IsEternalBoostAdd() && entry.Count > 1)
            entry = ItemCount::ItemCountDirect(
                Make<Item>(item->Value * entry.Count, item->TimeItemId, item->IconReplace), 1);
    return merged;
}

/// How much of an item a list holds: a number of pieces, or for timed items the seconds.
double AmountOf(const Item& kind, const std::vector<ItemCount>& list) {
    double amount = 0;
    for (const ItemCount& entry : list) {
        const Item* item = entry.Item();
        // Timed items are matched by their kind and not by pointer, because Merged creates a new
        // Item for a summed time. Two entries of 900 seconds and one of 1800 thus amount to the
        // same.
        if (item && kind.HasTimeItem() && item->TimeItemId == kind.TimeItemId)
            amount += static_cast<double>(item->Value) * entry.Count;
        else if (item == &kind)
            amount += entry.Count;
    }
    return amount;
}
} // namespace

RewardList RewardList::Of(const std::vector<ItemCount>& rewards) {
    RewardList list;
    std::ptrdiff_t boxPlace = 0;
    for (const ItemCount& entry : Merged(rewards)) {
        if (entry.Item()->IsCardCollectionBox()) {
            // Boxes are only made below to stand for cards, so one that comes in as a reward is
            // logged and left out.
            LogError("Trying drop CardCollectionBox");
        } else if (entry.Item()->IsCardCollection()) {
            // The box takes the place of the first card: coins, card, lives, card becomes coins,
            // box, lives.
            if (list.cards.empty()) boxPlace = std::ssize(list.items);
            list.cards.insert(list.cards.begin(), static_cast<StaticCardCollectionItem*>(entry.Item()));
        } else {
            list.items.push_back(entry);
        }
    }
    if (!list.cards.empty())
        list.items.insert(list.items.begin() + boxPlace, BoxOf(static_cast<int>(list.cards.size())));
    return list;
}

ItemCount RewardList::BoxOf(int cards) {
    return {Game::Static->Items->CardCollBox(), cards};
}

std::vector<ItemCount> RewardList::ItemsOf(const std::vector<ItemCount>& rewards) {
    std::vector<ItemCount> items = Merged(rewards);
    std::erase_if(items, [](const ItemCount& entry) {
        return entry.Item()->IsCardCollectionBox() || entry.Item()->IsCardCollection();
    });
    return items;
}

std::vector<int> RewardList::Raises(const std::vector<ItemCount>& shown,
                                    const std::vector<ItemCount>& extra) {
    std::vector<int> raises;
    for (const ItemCount& entry : shown) {
        const double total = AmountOf(*entry.Item(), shown);
        // If an item is shown twice, with 100 and 300, an extra 200 is shared out as 50 and 150.
        // An item that isn't in `extra` gets 0, and so does one whose shown total is 0, which
        // avoids a division by zero.
        const double raise = total > 0 ? entry.Count * AmountOf(*entry.Item(), extra) / total : 0;
        raises.push_back(static_cast<int>(std::nearbyint(raise)));
    }
    return raises;
}
