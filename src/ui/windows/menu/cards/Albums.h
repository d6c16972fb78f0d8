#pragma once

#include "config/bank/ShopItem.h"
#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"

/// Functions about the player's albums and cards.
class Albums {
public:
    static int HeldCount(const StaticCardCollection& album);
    static int MissingCount(const StaticCardCollection& album);
    /// The number of cards that the player has but hasn't looked at yet.
    static int NewCount(const StaticCardCollection& album);
    static bool HasRewardWaiting(const StaticCardCollection& album);
    static void MarkSeen(const StaticCardCollection& album);

    /// The shop entry that sells a golden card for badges. Null if there is none, or if it has no price.
    static const ShopItem* WildCardOnSale();
    /// Finds a card by its code. Null if there is no such card.
    static StaticCardCollectionItem* Card(std::string_view code);
};
