/*
 * Searches the item table by type, level or matching position, finds the active reward factor, and
 * adds profile items and collection cards to the table. The searches go through `All` in its own
 * order on each call, so they see added items without further steps. Lists of avatars and frames
 * are filtered from the profile items, sorted if asked, and then given their default item in
 * front.
 */
#include "config/items/Items.h"

#include "config/collections/StaticCardCollectionItem.h"
#include "config/items/StaticProfileItem.h"

#include <limits>

namespace {
// Pairs the lists by index, so both must have the same order and `to` must not be shorter than
// `from`. The null check matters because a list holds null for an item that the table lacks, and a
// null `item` would match it.
Item* AtSamePlace(const Item* item, const std::vector<Item*>& from, const std::vector<Item*>& to) {
    for (std::size_t i = 0; i < from.size(); ++i)
        if (item && from[i] == item) return to[i];
    return nullptr;
}

template <class T>
void Add(const OrderedMap<int, Keep<T>>& items, Items& all) {
    for (const auto& [id, item] : items) {
        // The searches use the items in `All` without a null check, so none may get in.
        if (!item) continue;
        // The item added first keeps the id, so the order of the `AddItems` calls decides between
        // duplicates.
        if (all.All.Has(id))
            LogError("Two items have the number " + std::to_string(id) + "; " + item->ToString() +
                     " is left out");
        else
            all.All[id] = item;
    }
}
} // namespace

std::vector<Item*> Items::VirtualCollectionItems() const {
    return {VirtualColTnt(), VirtualColLineBomb(), VirtualColLightBall(), VirtualColPropeller()};
}
std::vector<Item*> Items::CollectionItems1() const {
    return {ColTnt1(), ColLineBomb1(), ColLightBall1(), ColPropeller1()};
}
Item* Items::GetCollectionByVirtualCol(const Item* item) const {
    return AtSamePlace(item, VirtualCollectionItems(), CollectionItems1());
}
Item* Items::GetVirtualCollectionByCol(const Item* item) const {
    return AtSamePlace(item, CollectionItems1(), VirtualCollectionItems());
}

std::vector<Item*> Items::GetAllByType(std::string_view type) const {
    std::vector<Item*> items;
    for (const auto& [id, item] : All)
        if (item->Type == type) items.push_back(item);
    return items;
}

Item* Items::GetBoostByLevel(int level) const {
    // Looks at all kinds of items, including added profile items, not just boosts.
    for (const auto& [id, item] : All)
        if (item->NeedLevel == level) return item;
    return nullptr;
}

bool Items::HasRewardMultiplier(Item*& result) const {
    result = nullptr;
    // With active factors of 2 and 3 the result is the 3; on a tie the earlier item stays. If the
    // highest factor is 1, `result` is set although the function returns false.
    for (Item* item : GetAllByType(ItemType::LEVEL_REWARD_MULTIPLIER))
        if (item->IsTimerActive() && (!result || item->Value > result->Value)) result = item;
    return result && result->Value > 1;
}

int Items::RewardMultiplier() const {
    Item* running = nullptr;
    return HasRewardMultiplier(running) ? running->Value : 1;
}

void Items::AddItems(const StaticCollection<StaticProfileItem>::Map& items) {
    Add(items, *this);
}
void Items::AddItems(const StaticCollection<StaticCardCollectionItem>::Map& items) {
    Add(items, *this);
}

std::vector<StaticProfileItem*> Items::GetProfileItems() const {
    std::vector<StaticProfileItem*> items;
    // A class whose `IsProfileItem` returns true must derive from `StaticProfileItem`, or this
    // cast is invalid.
    for (const auto& [id, item] : All)
        if (item->IsProfileItem()) items.push_back(static_cast<StaticProfileItem*>(item.Get()));
    return items;
}

std::vector<Keep<StaticProfileItem>> Items::GetProfileItems(std::string_view type, bool sorted,
                                                            Keep<StaticProfileItem> defaultItem) const {
    std::vector<Keep<StaticProfileItem>> items;
    for (StaticProfileItem* item : GetProfileItems())
        if (item->Type == type) items.push_back(item);
    // False sorts before true, so available items come first, then lower levels; items without a
    // level go last in their group. Available at level 5, available without a level, locked at
    // level 3: that is the resulting order.
    const auto place = [](const StaticProfileItem* item) {
        return std::pair(!item->IsAvailable(),
                         item->NeedLevel < 1 ? std::numeric_limits<int>::max() : item->NeedLevel);
    };
    if (sorted)
        std::ranges::stable_sort(items, [&](const auto& a, const auto& b) { return place(a) < place(b); });
    // Inserted after the sorting, so the default item stays first whatever its level.
    if (defaultItem) items.insert(items.begin(), std::move(defaultItem));
    return items;
}

std::vector<Keep<StaticProfileItem>> Items::GetAvatars(bool sorted) const {
    return GetProfileItems(ItemType::AVATAR, sorted, StaticProfileItem::DefaultAvatar());
}
std::vector<Keep<StaticProfileItem>> Items::GetAvatarFrames(bool sorted) const {
    return GetProfileItems(ItemType::AVATAR_FRAME, sorted, StaticProfileItem::DefaultFrame());
}
