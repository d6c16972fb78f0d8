#pragma once

#include "config/bank/ShopItem.h"
#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"

/// What the views of the card collections all ask about the player.
class Albums {
public:
    static int HeldCount(const StaticCardCollection& album);
    static int MissingCount(const StaticCardCollection& album);
    /// Held, and not yet seen.
    static int NewCount(const StaticCardCollection& album);
    static bool HasRewardWaiting(const StaticCardCollection& album);
    static void MarkSeen(const StaticCardCollection& album);

    /// The shop's entry that sells a golden card for badges; null without one that has a price.
    static const ShopItem* WildCardOnSale();
    /// By its code; null if there is no such card.
    static StaticCardCollectionItem* Card(std::string_view code);
};
