/*
 * Reads tables of random rewards, draws from them and lists what they can give. After reading,
 * three maps with the same keys are joined into `DropItems`, on which the other methods work.
 * Drawing goes through `GenerateForUser`, which picks one entry or rolls for all of them, and
 * calls itself for a table inside the table. The listing methods use no chance and no level; some
 * of them also descend into nested tables.
 */
#include "config/items/Drop.h"

#include "config/StaticData.h"
#include "config/items/DropNesting.h"
#include "config/items/Drops.h"
#include "config/items/Items.h"
#include "core/Utils.h"
#include "engine/core/Random.h"

#include <stdexcept>

RECORD_FIELDS(Drop, KEY("it", _references), KEY("cnt", _counts), KEY("prc", _percents),
              KEY("condition", Condition));

DropItem::DropItem(std::string_view reference, int count, int percent)
    : Percent(percent)
    , Count(count) {
    // "items:12" sets `ItemId` to 12, and "drops:7" sets `DropId` to 7. After another word, both
    // stay 0. If one of these two words comes without a colon or a readable number, the
    // constructor throws.
    const std::size_t colon = reference.find(':');
    const std::string_view kind = reference.substr(0, colon);
    if (kind != "items" && kind != "drops") return;
    std::int64_t id = 0;
    if (colon == std::string_view::npos || !ParseInteger(reference.substr(colon + 1), id))
        throw std::invalid_argument("\"" + std::string(reference) + "\" names no number");
    (kind == "items" ? ItemId : DropId) = static_cast<int>(id);
}

Item* DropItem::Item() const {
    return ItemId < 1 ? nullptr : StaticData::Find(&StaticData::Items, ItemId);
}
Drop* DropItem::Drop() const {
    return DropId == 0 ? nullptr : StaticData::Find(&StaticData::Drops, DropId);
}
bool DropItem::IsForLevel(int userLevel) const {
    const ::Item* item = Item();
    // An entry without an item passes, too: a nested table checks the levels of its own entries
    // when it is drawn.
    return !item || item->NeedLevel <= userLevel;
}

void Drop::AfterRead() {
    // Without this, reading into the same object again would add the entries a second time.
    DropItems.clear();
    for (const auto& [key, reference] : _references) {
        // The key must be in all three maps. A count that is present but null becomes 0, while a
        // missing one throws.
        const auto* count = _counts.Find(key);
        const int* percent = _percents.Find(key);
        if (!count || !percent)
            throw std::invalid_argument("entry " + std::to_string(key) + " has no count or no chance");
        DropItems.emplace_back(reference, count->value_or(0), *percent);
    }
}

std::vector<ItemCount> Drop::GenerateForUser(int userLevel) const {
    // Lives until this call returns, so it also counts the draws from nested tables that run
    // meanwhile.
    const DropNesting nesting;
    switch (Condition) {
    case DropCondition::AND:
        return RollAll(userLevel);
    case DropCondition::OR:
        return PickOne(userLevel);
    }
    return {};
}

// Each entry that is unlocked gets the running sum of the weights so far. The weights 20, 30 and
// 50 give the sums 20, 50 and 100, so a draw of 35 picks the second entry. Locked entries add
// nothing to the total, which leaves their share to the others.
std::vector<ItemCount> Drop::PickOne(int userLevel) const {
    std::vector<std::pair<const DropItem*, int>> reached;
    int total = 0;
    for (const DropItem& entry : DropItems)
        if (entry.IsForLevel(userLevel)) reached.emplace_back(&entry, total += entry.Percent);
    const float draw = Random::Share() * static_cast<float>(total);
    for (const auto& [entry, sum] : reached) {
        if (static_cast<float>(sum) < draw) continue;
        if (const Drop* drop = entry->Drop()) return drop->GenerateForUser(userLevel);
        return {ItemCount(entry->Item(), entry->Count)};
    }
    return {};
}

std::vector<ItemCount> Drop::RollAll(int userLevel) const {
    std::vector<ItemCount> rewards;
    // The entries share this one roll, so their chances aren't independent. With the chances 30
    // and 80, a roll of 20 gives both entries, a roll of 50 only the second, and a roll of 90
    // neither.
    const float roll = Random::Share() * 100;
    for (const DropItem& entry : DropItems) {
        if (static_cast<float>(entry.Percent) < roll || !entry.IsForLevel(userLevel)) continue;
        if (const Item* item = entry.Item()) {
            rewards.emplace_back(item, entry.Count);
        } else if (const Drop* drop = entry.Drop()) {
            // The nested table makes its own draw, and makes it once, whatever the `Count` of this
            // entry is.
            const std::vector<ItemCount> more = drop->GenerateForUser(userLevel);
            rewards.insert(rewards.end(), more.begin(), more.end());
        }
    }
    return rewards;
}

std::vector<DropItem> Drop::GetAllDropItems() const {
    const DropNesting nesting;
    std::vector<DropItem> all;
    for (const DropItem& entry : DropItems) {
        // An entry that refers to nothing also has this type, because its `DropId` is 0. It stays
        // in the list, so callers must expect a null `Item()`.
        if (entry.Type() == DropItem::DropItemType::Item) {
            all.push_back(entry);
        } else if (const Drop* drop = entry.Drop()) {
            const std::vector<DropItem> nested = drop->GetAllDropItems();
            all.insert(all.end(), nested.begin(), nested.end());
        }
    }
    return all;
}

std::vector<Item*> Drop::GetAllItems() const {
    std::vector<Item*> items;
    // An item that several entries give is listed once.
    for (const DropItem& entry : GetAllDropItems())
        if (::Item* item = entry.Item()) Utils::AddOnce(items, item);
    return items;
}

std::vector<ItemCount> Drop::GetItems() const {
    std::vector<ItemCount> items;
    for (const DropItem& entry : DropItems)
        if (entry.Type() == DropItem::DropItemType::Item) items.emplace_back(entry.Item(), entry.Count);
    return items;
}

std::vector<ItemCount> Drop::GetItems(bool needBase, bool needOther) const {
    std::vector<ItemCount> items;
    // Counts aren't added up: an item that two tables give appears twice.
    for (const DropItem& entry : GetAllDropItems()) {
        const Item* item = entry.Item();
        if (item && (item->IsBase() ? needBase : needOther)) items.emplace_back(item, entry.Count);
    }
    return items;
}

int Drop::GetMoney1() const {
    for (const DropItem& entry : DropItems)
        if (const Item* item = entry.Item(); item && item->IsMoney1()) return entry.Count;
    return 0;
}
