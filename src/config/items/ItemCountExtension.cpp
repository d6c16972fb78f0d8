/*
 * Merges, splits, scales and sums lists of item entries. The functions that return a reference
 * change the caller's list; the others return a new one, though `Extract` also reduces `origin`.
 * `GetUniqueItemCounts` works in steps: `SumUp` makes one sum for each item, `MergeTime` joins
 * timed items, and sums below 1 are dropped.
 */
#include "config/items/ItemCountExtension.h"

#include "config/items/Item.h"

#include <algorithm>

using List = ItemCountExtension::List;

List& ItemCountExtension::RemoveReplaceIcons(List& list) {
    for (ItemCount& entry : list) entry.RemoveReplaceIcon();
    return list;
}

List ItemCountExtension::CheckAlternatives(List list) {
    // Goes one step only: an alternative that has an alternative itself isn't checked again.
    for (ItemCount& entry : list) entry = entry.CheckAlternatives();
    return list;
}

List& ItemCountExtension::RemoveEmpty(List& list) {
    std::erase_if(list, [](const ItemCount& entry) { return entry.Count < 1; });
    return list;
}

// Each entry is compared with the player's whole stock by itself: a price of 5 with 3 owned gives
// an entry of 2.
List ItemCountExtension::PlayerNeededAmount(const List& priceCounts) {
    List missing;
    for (const ItemCount& price : priceCounts)
        if (const int count = price.Count - price.UserCount(); count >= 1)
            missing.emplace_back(price.Item(), count);
    return missing;
}

List& ItemCountExtension::MergeItemCounts(List& origin, const List& target) {
    if (target.empty()) return origin;
    List left = target;
    // The predicate also does the adding, which works because `erase_if` calls it once for each
    // element. A match leaves `left` at once, so if `origin` lists an item twice, only the first
    // entry is raised.
    for (ItemCount& entry : origin)
        std::erase_if(left, [&entry, item = entry.Item()](const ItemCount& added) {
            if (added.Item() != item) return false;
            entry.AddCount(added.Count);
            return true;
        });
    origin.insert(origin.end(), left.begin(), left.end());
    // Runs after the adding, so a negative count can cancel an entry: 3 and -3 give 0, and the
    // entry goes.
    return RemoveEmpty(origin);
}
List ItemCountExtension::MergeItemCountsClone(const List& origin, const List& target) {
    List merged = Clone(origin);
    return MergeItemCounts(merged, target);
}

List ItemCountExtension::Clone(List origin) {
    // The list is already a copy, but its entries would still share their alternatives with the
    // original through the `shared_ptr`.
    for (ItemCount& entry : origin) entry.AlternativeItemCount = nullptr;
    return origin;
}

List ItemCountExtension::Extract(List& origin, const List& target) {
    List taken;
    if (target.empty()) return taken;
    for (ItemCount& entry : origin) {
        const auto wanted =
            std::ranges::find_if(target, [&](const ItemCount& each) { return each.ItemId == entry.ItemId; });
        if (wanted == target.end()) continue;
        ItemCount& part = taken.emplace_back(wanted->Clone());
        // With 5 wanted and 3 present, 3 are taken and the entry in `origin` drops to 0, to be
        // removed below.
        part.Count = std::min(wanted->Count, entry.Count);
        entry.Count -= part.Count;
    }
    RemoveEmpty(origin);
    return RemoveEmpty(taken);
}

List ItemCountExtension::Multiply(const List& target, int mult) {
    List multiplied;
    // Only the id and the count carry over, not the icon path or the alternative.
    for (const ItemCount& entry : target) multiplied.emplace_back(entry.ItemId, entry.Count * mult);
    return multiplied;
}

namespace {
struct Sum {
    Keep<Item> item;
    int count;
};

std::vector<Sum> SumUp(const List& target) {
    std::vector<Sum> sums;
    for (const ItemCount& entry : target) {
        Item* item = entry.Item();
        if (!item) continue;
        // Compares resolved items rather than ids, since entries from `ItemCountDirect` all have
        // the id 0.
        const auto known = std::ranges::find_if(sums, [=](const Sum& sum) { return sum.item == item; });
        if (known != sums.end())
            known->count += entry.Count;
        else
            sums.push_back({item, entry.Count});
    }
    return sums;
}

/// If several different items prolong this timed item, replaces them by a single one with the sum of their
/// seconds.
void MergeTime(std::string_view code, std::vector<Sum>& sums) {
    const auto prolongs = [code](const Sum& sum) { return sum.item->TimeItemId == code; };
    const auto first = std::ranges::find_if(sums, prolongs);
    // A single match keeps its original item. This also returns before `first` is used when
    // nothing matches.
    if (std::count_if(first, sums.end(), prolongs) < 2) return;
    int seconds = 0;
    auto last = first;
    for (auto sum = first; sum != sums.end(); ++sum) {
        if (!prolongs(*sum)) continue;
        // Two items of 900 seconds and one of 3600 give 5400.
        seconds += sum->item->Value * sum->count;
        last = sum;
    }
    *last = {Make<Item>(seconds, std::string(code), first->item->IconReplace), 1};
    // Kept as the item's address, because `erase_if` shifts the elements and `last` may then refer
    // to another one. The comparison spares the new item, which takes the place of the last match.
    const Item* merged = last->item;
    std::erase_if(sums, [&](const Sum& sum) { return sum.item != merged && prolongs(sum); });
}
} // namespace

List ItemCountExtension::GetUniqueItemCounts(const List& target, bool squishTimeItems) {
    std::vector<Sum> sums = SumUp(target);
    if (squishTimeItems)
        for (const std::string_view code : Item::TimeItems) MergeTime(code, sums);
    List unique;
    // Squished entries keep a pointer to their item, because a merged one couldn't be found by its
    // id.
    for (const Sum& sum : sums)
        if (sum.count > 0)
            unique.push_back(squishTimeItems ? ItemCount::ItemCountDirect(sum.item, sum.count)
                                             : ItemCount(sum.item, sum.count));
    return unique;
}
