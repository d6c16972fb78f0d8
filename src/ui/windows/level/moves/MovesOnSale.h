#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

class ShopItem;
struct AdOptions;

/// A shop entry that gives moves, for coins or for an advert. After `Buy` or `Redeem`, the caller must add
/// the moves to the level.
struct MovesOnSale {
    /// Sets `Entry` to null if `Moves` is 0.
    explicit MovesOnSale(const ShopItem* entry = nullptr);
    /// Converts moves into seconds if the running level is played against the clock.
    static int InThisLevel(int moves);
    /// Removes the first item that gives moves. Returns these moves, converted by `InThisLevel`.
    static int TakeMoves(std::vector<ItemCount>& items);

    const ShopItem* Entry;
    ItemCount Goods;
    int Moves = 0;

    /// The shop entry's name, for the level's report to the server.
    std::string Position() const;
    bool IsAdvertLoaded() const;

    /// Buys the moves for coins. If the player has too few coins, opens the shop and rejects the promise.
    static Promise<> Buy(MovesOnSale sale);
    /// Reports the watched advert, and gets the moves for it. Rejected if the level is gone by now.
    static Promise<> Redeem(MovesOnSale sale, AdOptions watched);
};
