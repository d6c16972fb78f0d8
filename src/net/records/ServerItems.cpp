/*
 * Keeps the player's items as one number for each id: a count for plain items, and for time items
 * the moment at which they run out. Adding and removing first convert the request to an Amount,
 * then go through Change, which updates the total and notes the difference in _changes. The Info
 * methods copy totals from another profile and leave _changes alone.
 */
#include "net/records/ServerItems.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "foundation/GameTime.h"

/// An amount of one item, converted to the id and the unit under which ServerItems stores it.
struct ServerItems::Amount {
    int id;
    std::int64_t count;
    bool isTime = false;

    Amount(const Item& item, int units)
        : id(item.Id)
        , count(units)
        , isTime(item.IsTimeItem()) {
        // An item that stands for a span of time is stored under its time item: 2 units with a
        // Value of 1800 become 3600 seconds there.
        const Item* timed = item.HasTimeItem() ? item.TimeItem() : nullptr;
        if (!timed) return;
        id = timed->Id;
        count *= item.Value;
        isTime = true;
    }
    Amount(int itemId, int units)
        : id(itemId)
        , count(units) {
        // An id that the static data lacks stays a plain count under that id.
        if (const Item* item = StaticData::Find(&StaticData::Items, itemId)) *this = Amount(*item, units);
    }
};

namespace {
/// Limits a number of items to the range of an int, and a time to 2^40 seconds.
std::int64_t Bounded(std::int64_t value, bool isTime) {
    const std::int64_t most = isTime ? std::int64_t(1) << 40 : std::numeric_limits<int>::max();
    return std::clamp(value, -most, most);
}
} // namespace

std::int64_t ServerItems::GetCount(const Item* item) const {
    return item ? GetCount(item->Id) : 0;
}

void ServerItems::Change(const Amount& amount, std::int64_t by, std::int64_t from) {
    (*this)[amount.id] = Bounded(Bounded(from, amount.isTime) + by, amount.isTime);
    std::int64_t& change = _changes[amount.id];
    change = Bounded(change + by, amount.isTime);
}

void ServerItems::Add(const Amount& amount) {
    const std::int64_t held = GetCount(amount.id);
    // A time that has run out is extended from now, not from its old end. At time 1000, adding 60
    // to an end of 900 gives 1060, and to an end of 1200 gives 1260.
    Change(amount, amount.count, amount.isTime ? std::max(held, GameTime::Now()) : held);
}

void ServerItems::AddItem(int itemId, int count) {
    Add(Amount(itemId, count));
}

void ServerItems::AddItem(const Item* item, int count) {
    if (item) Add(Amount(*item, count));
}

void ServerItems::AddItem(const ItemCount& itemCount) {
    const ItemCount given = itemCount.CheckAlternatives();
    Add(given.Item() ? Amount(*given.Item(), given.Count) : Amount(given.ItemId, given.Count));
}

void ServerItems::AddItems(std::span<const ItemCount> items) {
    for (const ItemCount& entry : items) AddItem(entry);
}

bool ServerItems::RemoveItem(int itemId, int count) {
    const Amount amount(itemId, count);
    // Only counts can fall short. For a time item the end just moves earlier, even into the past.
    if (!amount.isTime && GetCount(amount.id) < amount.count) return false;
    Change(amount, -amount.count, GetCount(amount.id));
    return true;
}

bool ServerItems::RemoveItem(const Item* item, int count) {
    return item && RemoveItem(item->Id, count);
}

bool ServerItems::RemoveItems(std::span<const ItemCount> items) {
    OrderedMap<int, std::int64_t> needed; // the sum for each item, as `items` may list one twice
    // With 5 held and two entries of 3, the first passes and the second fails at 6. Nothing has
    // been removed by then, as this loop only checks.
    for (const ItemCount& entry : items)
        if ((needed[entry.ItemId] += entry.Count) > GetCount(entry.ItemId)) return false;
    for (const ItemCount& entry : items) RemoveItem(entry);
    return true;
}

void ServerItems::InfoItem(const ServerItems& profile, int itemId) {
    // Copies the total under the given id and under the id of its time item, which may be the
    // same. The 0 units do not matter, as only the id is used.
    for (const int id : {itemId, Amount(itemId, 0).id}) (*this)[id] = profile.GetCount(id);
}

void ServerItems::InfoItems(const ServerItems& profile, std::span<const ItemCount> items) {
    for (const ItemCount& entry : items) InfoItem(profile, entry.ItemId);
}
