#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"
#include "core/UpCall.h"

#include <vector>

class UserBankItem;

/// An entry of shop.json: something that the player can buy, or get for an advert. The item and the count can
/// depend on the player's state.
class ShopItem : public StaticCollectionItemCode {
public:
    int Count = 0;
    std::vector<ItemCount> Prices;
    int AdvertId = 0;

    ::Item* Item() const;
    ItemCount BuyItemCount() const;
    /// The price, if the entry is sold for coins or other items. Throws std::out_of_range if it has no price.
    const ItemCount& Price() const { return Prices.at(0); }
    bool IsAd() const { return AdvertId > 0; }
    /// True if the entry is sold for real money.
    bool IsReal() const { return _bankItemId != 0; }
    UserBankItem* BankItem() const;
    static inline ModelCall<UserBankItem*(int id)> PositionOfBank;

    ::Item* GetItemByState(const std::string& state) const;
    int GetCountByState(const std::string& state) const;
    /// What a player in this state gets: the item and the count for this state if the entry has both, and
    /// otherwise the ordinary ones.
    ItemCount GetItemCountByState(const std::string& state) const;

    RECORD(ShopItem);

private:
    int _itemId = 0;
    int _bankItemId = 0;
    OrderedMap<std::string, int> _itemStateId;
    OrderedMap<std::string, int> _countState;
};

class ShopItems : public StaticCollectionCode<ShopItem> {
public:
    using StaticCollectionCode::StaticCollectionCode;

    /// The first entry that sells this item to players in this state; null if there is none.
    ShopItem* GetByItem(const Item* item, const std::string& state) const;
};

template <class T>
struct ShopItemCount {
    T* ShopItem;
    int Count;
};
