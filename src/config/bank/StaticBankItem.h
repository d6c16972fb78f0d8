#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

/// A position of the bank, sold for money. What it contains differs by social network.
class StaticBankItem : public StaticCollectionItem {
public:
    struct StaticBankItemSnData {
        std::vector<ItemCount> Items;
        int DropId = 0; ///< instead of the items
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

    /// Of the player's network; empty when the position isn't sold there.
    const StaticBankItemSnData& SnData() const;
    bool SnAlowed() const;
    std::vector<ItemCount> Items() const;
    /// The offers that its purchase ends.
    std::vector<int> CloseActionIds() const;

    RECORD(StaticBankItem);
};

class StaticBankItems : public StaticCollection<StaticBankItem> {
public:
    explicit StaticBankItems(Map all = {});
};
