/*
 * Ties the configuration's keys to the fields of both kinds of offer, which hold only ids; each
 * getter looks its id up in StaticData when called.
 */
#include "config/AddMovesSetting.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Drops.h"

RECORD_FIELDS(AddMovesSetting, KEY("shop_item", _shopItemId), KEY("drop", _dropId),
              KEY("ad", NeedAdvertOption));
RECORD_FIELDS(AddMovesAdvertSetting, KEY("shop_item", ShopItemId));

std::vector<Item*> AddMovesSetting::AdditionalBoosts() const {
    const Drop* drop = StaticData::Find(&StaticData::Drops, _dropId);
    // An unknown drop gives no boosters.
    return drop ? drop->GetAllItems() : std::vector<Item*>();
}
ShopItem* AddMovesSetting::ShopItem() const {
    return StaticData::Find(&StaticData::Shop, _shopItemId);
}
