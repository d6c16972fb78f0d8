#pragma once

#include "config/items/ItemCount.h"

#include <vector>

/// Sums of rewards and prices.
class ItemCountExtension {
public:
    using List = std::vector<ItemCount>;

    static List& RemoveReplaceIcons(List& list);
    /// What the player really gets: see the same of ItemCount.
    static List CheckAlternatives(List list);
    /// What the player still lacks for a price.
    static List PlayerNeededAmount(const List& priceCounts);

    /// Adds `target` to `origin`: to the first entry of the same item, or else as new entries. Entries that
    /// come to nothing go, unless there was nothing to add.
    static List& MergeItemCounts(List& origin, const List& target);
    static List MergeItemCountsClone(const List& origin, const List& target);
    /// Without alternatives.
    static List Clone(List origin);
    /// Takes as much of `target` out of `origin` as there is, and gives what was taken.
    static List Extract(List& origin, const List& target);
    static List Multiply(const List& target, int mult);
    /// One entry for each item. Seconds for the same timed item may also become one entry, of an item that
    /// stands in no catalogue.
    static List GetUniqueItemCounts(const List& target, bool squishTimeItems);

private:
    static List& RemoveEmpty(List& list);
};
