#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

/// A pack that is sold for real money (an entry of bank.json). Its contents depend on the social network or
/// app store with which the game runs.
class StaticBankItem : public StaticCollectionItem {
public:
    struct StaticBankItemSnData {
        std::vector<ItemCount> Items;
        int DropId = 0; ///< a table of rewards that replaces `Items`; 0 for none
        int Sale = 0;
        int Best = 0;
        int OldValue = 0;
        int Period = 0;

        RECORD(StaticBankItemSnData);
    };

    std::string PosType;
    std::string Icon;
    int WeightUsd = 0;
    int Tier = 0;
    int Sort = 0;
    std::string UniversalPosition;
    std::string Sn;
    OrderedMap<std::string, StaticBankItemSnData> SnDatas;
    std::string CloseActions;

    /// The pack's contents for the social network or app store with which the game runs. Empty if the pack
    /// isn't sold there.
    const StaticBankItemSnData& SnData() const;
    bool SnAlowed() const;
    std::vector<ItemCount> Items() const;
    /// Numbers of the offers of type `UserOfferNoAds` that end when the player buys this pack.
    std::vector<int> CloseActionIds() const;

    RECORD(StaticBankItem);
};

class StaticBankItems : public StaticCollection<StaticBankItem> {
public:
    explicit StaticBankItems(Map all = {});
};
