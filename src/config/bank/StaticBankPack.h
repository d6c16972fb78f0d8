#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <optional>
#include <vector>

/// A pack in the shop's window: which players see it, and what it sells. The pack sells an entry of bank.json
/// or of shop.json, or gives items for watching an advert.
class StaticBankPack : public StaticCollectionItem {
public:
    int SLevel = 0;
    int ELevel = 0;
    std::optional<int> SWeight; ///< the player's dearest purchase must have cost at least this much
    std::optional<int> EWeight;
    int Bookmark = 0; ///< 1 for `UserBankPacks::MoneyPacks`, 2 for `NormalBankPacks`
    int Group = 0;    ///< 1 for a pack that is shown big
    int Type = 0;     ///< 4 if the player pays by watching an advert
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
