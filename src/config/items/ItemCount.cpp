/*
 * Resolves a stored item id to an item, compares its number with what the player has, and formats
 * that number as text. Nearly everything goes through `Item()`, which prefers the pointer kept by
 * `ItemCountDirect` and otherwise looks the id up on each call. An entry made that way has the id
 * 0, so comparing ids alone can't tell such entries apart.
 */
#include "config/items/ItemCount.h"

#include "config/StaticData.h"
#include "config/items/ItemOwner.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "foundation/GameTime.h"

RECORD_FIELDS(ItemCount, KEY("id", ItemId), KEY("cnt", Count), KEY("icon", ReplaceIconPath),
              KEY("alt", AlternativeItemCount));
RECORD_FIELDS_FROM(ItemCountPrice, ItemCount, KEY("rcnt", Price));
RECORD_FIELDS_FROM(ItemCountTime, ItemCount, KEY("tm", Time));

ItemCount::ItemCount(int itemId, int count, std::string replaceIconPath)
    : ItemId(itemId)
    , Count(count)
    , ReplaceIconPath(std::move(replaceIconPath)) {}
ItemCount::ItemCount(const ::Item* item, int count, std::string replaceIconPath)
    : ItemCount(item ? item->Id : 0, count, std::move(replaceIconPath)) {}

ItemCount ItemCount::ItemCountDirect(::Item* item, int count) {
    ItemCount direct(0, count);
    direct._item = item;
    return direct;
}

Item* ItemCount::Item() const {
    return _item ? _item.Get() : StaticData::Find(&StaticData::Items, ItemId);
}
void ItemCount::SetItem(const ::Item* item) {
    ItemId = item ? item->Id : 0;
    // `Item()` prefers the kept pointer, so the new id would have no effect if this stayed.
    _item = nullptr;
}

ItemCount ItemCount::Clone() const {
    // The id comes from the resolved item, so an id that the table lacks becomes 0.
    return ItemCount(Item(), Count, ReplaceIconPath);
}

std::string ItemCount::ToString() const {
    const ::Item* item = Item();
    return "ItemCount " + (item ? item->ModelId : "?") + "(" + std::to_string(ItemId) + ")-" +
           std::to_string(Count);
}

std::int64_t ItemCount::UserCount() const {
    const ::Item* item = Item();
    return item ? item->UserAmount() : 0;
}
bool ItemCount::PlayerHasEnough() const {
    return HasEnough(true);
}
bool ItemCount::PlayerHasEnoughJustCount() const {
    return HasEnough(false);
}
bool ItemCount::HasEnough(bool needOpenBank) const {
    // Without `Game::Checks` the amounts are compared directly, and `needOpenBank` has no effect.
    return Game::Checks ? ItemOwner::IsEnough(Item(), Count, needOpenBank) : EnoughInUser();
}

ItemCount ItemCount::CheckAlternatives() const {
    if (!AlternativeItemCount) return *this;
    const ::Item* item = Item();
    // A timed item counts as owned only if its amount lies after the current time; for other items
    // an amount of 1 is enough.
    const std::int64_t limit = item && item->IsTimeItem() ? GameTime::Now() : 0;
    return UserCount() > limit ? *AlternativeItemCount : ItemCount(item, Count);
}

std::string ItemCount::GetCountAsText(bool hideIfOne) const {
    const ::Item* item = Item();
    if (!item) return "";
    // Comes before the checks of `Count`, so a single item shows its time even with `hideIfOne`.
    if (item->IsEternalBoostAdd())
        return "∞ " + TextFormatting::GetCharNumericTime(item->ValueToTime() * Count, true, 1);
    if (Count == 0 || (Count == 1 && hideIfOne)) return "";
    return (item->IsMoney1() ? "" : "x") + std::to_string(Count);
}

ItemCountPrice::ItemCountPrice(const ::Item* item, int count, int price)
    : ItemCount(item, count)
    , Price(price) {}
ItemCountPrice::ItemCountPrice(const ItemCount& itemCount, int price)
    : ItemCountPrice(itemCount.Item(), itemCount.Count, price) {}
ItemCount ItemCountPrice::ItemAndPriceCount() const {
    return ItemCount(Item(), Price);
}
