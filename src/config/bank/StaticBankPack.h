#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <optional>
#include <vector>

/// One tile of the bank: who sees it, where, and what it sells (a position of the bank or of the shop, or
/// items for an advert).
class StaticBankPack : public StaticCollectionItem {
public:
    int SLevel = 0;
    int ELevel = 0;
    std::optional<int> SWeight; ///< what the player has spent so far
    std::optional<int> EWeight;
    int Bookmark = 0; ///< the tab: 1 coins, 2 packs
    int Group = 0;    ///< 1: big
    int Type = 0;     ///< 4: for an advert
    std::string Icon;
    std::optional<int> BankPos;
    std::optional<int> AdvertId;
    std::optional<int> ShopPos;
    std::vector<ItemCount> BuyItems;

    RECORD(StaticBankPack);
};

class StaticBankPacks : public StaticCollection<StaticBankPack> {
    using StaticCollection::StaticCollection;
};
