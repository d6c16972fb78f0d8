#pragma once

#include "config/items/ItemCount.h"

#include <vector>

/// Functions for lists of rewards and prices.
class ItemCountExtension {
public:
    using List = std::vector<ItemCount>;

    static List& RemoveReplaceIcons(List& list);
    /// Replaces items that the player already has by their alternatives, if they have one.
    static List CheckAlternatives(List list);
    /// The items that the player still lacks to pay this price.
    static List PlayerNeededAmount(const List& priceCounts);

    /// Adds the items in `target` to `origin`. The count of an item that `origin` already has is raised.
    static List& MergeItemCounts(List& origin, const List& target);
    static List MergeItemCountsClone(const List& origin, const List& target);
    /// Copies the list, but leaves out each entry's `AlternativeItemCount`.
    static List Clone(List origin);
    /// Removes the items in `target` from `origin`, as far as it has them, and returns the removed ones.
    static List Extract(List& origin, const List& target);
    static List Multiply(const List& target, int mult);
    /// Returns one entry for each item, with the sum of the counts. With `squishTimeItems`, also adds up
    /// times: endless lives for 15 minutes and for an hour become one new item, which isn't in the table of
    /// items.
    static List GetUniqueItemCounts(const List& target, bool squishTimeItems);

private:
    static List& RemoveEmpty(List& list);
};
