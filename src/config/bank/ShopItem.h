#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"
#include "core/UpCall.h"

#include <vector>

class UserBankItem;

/// Something that the game sells for its own money or for an advert. Players in certain states may get
/// another item, or more of it.
class ShopItem : public StaticCollectionItemCode {
public:
    int Count = 0;
    std::vector<ItemCount> Prices;
    int AdvertId = 0;

    ::Item* Item() const;
    ItemCount BuyItemCount() const;
    /// Throws std::out_of_range for an entry without a price.
    const ItemCount& Price() const { return Prices.at(0); }
    bool IsAd() const { return AdvertId > 0; }
    /// Sold for money.
    bool IsReal() const { return _bankItemId != 0; }
    UserBankItem* BankItem() const;
    static inline ModelCall<UserBankItem*(int id)> PositionOfBank;

    ::Item* GetItemByState(const std::string& state) const;
    int GetCountByState(const std::string& state) const;
    /// Only when the state changes both; the ordinary contents otherwise.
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

    /// The first entry that sells this item to players in this state.
    ShopItem* GetByItem(const Item* item, const std::string& state) const;
};

/// So many of one entry of a shop.
template <class T>
struct ShopItemCount {
    T* ShopItem;
    int Count;
};
