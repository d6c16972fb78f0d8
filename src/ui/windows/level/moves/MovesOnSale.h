#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

class ShopItem;
struct AdOptions;

/// A shop entry that gives moves, for coins or for an advert. After `Buy` or `Redeem`, the caller adds the
/// moves to the level.
struct MovesOnSale {
    /// `Entry` stays null if this shop entry gives no moves.
    explicit MovesOnSale(const ShopItem* entry = nullptr);
    /// Converts moves into seconds if the running level is played against the clock.
    static int InThisLevel(int moves);
    /// Removes the moves from these items, and returns their number as `InThisLevel` converts it.
    static int TakeMoves(std::vector<ItemCount>& items);

    const ShopItem* Entry;
    ItemCount Goods;
    int Moves = 0;

    /// The name of the shop entry in the level's report.
    std::string Position() const;
    bool IsAdvertLoaded() const;

    /// Buys the moves for coins. If the player has too few coins, opens the shop and rejects the promise.
    static Promise<> Buy(MovesOnSale sale);
    /// Reports the watched advert, and gets the moves for it. Rejected if the level is gone by now.
    static Promise<> Redeem(MovesOnSale sale, AdOptions watched);
};
