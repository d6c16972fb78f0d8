#include "config/items/Drops.h"

#include "core/Util.h"

/// How many tables of random rewards can lie inside each other. `DropNesting` allows more, because it also
/// counts boxes.
static constexpr int Deepest = 150;
static constexpr int MostEntries = 10'000;

Drops::Drops(Map all)
    : StaticCollection(std::move(all)) {
    std::vector<int> way;
    std::unordered_map<int, Extent> measured;
    for (const auto& [id, drop] : All) CutEndless(id, way, measured);
}

Drops::Extent Drops::CutEndless(int id, std::vector<int>& way, std::unordered_map<int, Extent>& measured) {
    if (const auto known = measured.find(id); known != measured.end()) return known->second;
    Extent extent;
    Drop* drop = Get(id);
    if (!drop) return extent;
    way.push_back(id);
    for (DropItem& entry : drop->DropItems) {
        ++extent.Entries;
        // An entry for an item has the `DropId` 0, which doesn't stand for the table with the number 0.
        if (entry.Type() == DropItem::DropItemType::Item) continue;
        const bool leadsBack = Util::Has(way, entry.DropId);
        const bool isTooFar = std::ssize(way) == Deepest;
        const Extent nested = leadsBack || isTooFar ? Extent() : CutEndless(entry.DropId, way, measured);
        if (leadsBack || isTooFar || nested.Depth == Deepest ||
            extent.Entries + nested.Entries > MostEntries) {
            LogError("Drop " + std::to_string(id) + (leadsBack ? " leads back to" : " holds too much with") +
                     " drop " + std::to_string(entry.DropId));
            entry.DropId = 0;
            continue;
        }
        extent.Depth = std::max(extent.Depth, nested.Depth + 1);
        extent.Entries += nested.Entries;
    }
    way.pop_back();
    return measured[id] = extent;
}
