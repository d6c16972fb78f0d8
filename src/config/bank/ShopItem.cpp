/*
 * Maps a shop entry's fields to their keys and resolves the stored ids into items and bank
 * positions at each call, so an entry holds numbers rather than pointers. Lookups by state fall
 * back to the ordinary item or count when the state has none of its own.
 */
#include "config/bank/ShopItem.h"

#include "config/StaticData.h"
#include "config/items/Items.h"

RECORD_FIELDS_FROM(ShopItem, StaticCollectionItemCode, KEY("cnt", Count), KEY("it_in", Prices),
                   KEY("item", _itemId), KEY("advert_id", AdvertId).OmitDefault(),
                   KEY("pos", _bankItemId).OmitDefault(), KEY("item_state", _itemStateId).OmitNull(),
                   KEY("cnt_state", _countState).OmitNull());

Item* ShopItem::Item() const {
    return StaticData::Find(&StaticData::Items, _itemId);
}
ItemCount ShopItem::BuyItemCount() const {
    return ItemCount(_itemId, Count);
}
UserBankItem* ShopItem::BankItem() const {
    return IsReal() ? PositionOfBank(_bankItemId) : nullptr;
}

Item* ShopItem::GetItemByState(const std::string& state) const {
    const int* id = _itemStateId.Find(state);
    // Only a state without an id falls back. If a listed id can't be resolved, the ordinary item
    // isn't tried.
    return id ? StaticData::Find(&StaticData::Items, *id) : Item();
}
int ShopItem::GetCountByState(const std::string& state) const {
    return _countState.Get(state, Count);
}
ItemCount ShopItem::GetItemCountByState(const std::string& state) const {
    const int* id = _itemStateId.Find(state);
    // An item without a count for the state, or the reverse, gives the ordinary pair, so the two
    // are never mixed.
    const int* count = _countState.Find(state);
    return id && count ? ItemCount(*id, *count) : BuyItemCount();
}

ShopItem* ShopItems::GetByItem(const Item* item, const std::string& state) const {
    for (const auto& [id, entry] : All)
        if (entry->GetItemByState(state) == item) return entry;
    return nullptr;
}
