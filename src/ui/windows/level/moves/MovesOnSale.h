#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

class ShopItem;
struct AdOptions;

/// An entry of the shop that gives moves, as it is sold to this player: for coins or for an advert. The moves
/// are bought as an item and used at once; adding them to the level is up to the caller.
struct MovesOnSale {
    /// Without an entry that gives any there is nothing on sale.
    explicit MovesOnSale(const ShopItem* entry = nullptr);
    /// Against the clock moves are seconds: as many as each takes, with its cascades.
    static int InThisLevel(int moves);
    /// The moves among these items, taken out of them.
    static int TakeMoves(std::vector<ItemCount>& items);

    const ShopItem* Entry;
    ItemCount Goods;
    int Moves = 0;

    /// As the level's report names it.
    std::string Position() const;
    bool IsAdvertLoaded() const;

    /// A player who is short of coins is shown the bank, and the promise is rejected.
    static Promise<> Buy(MovesOnSale sale);
    /// Reports the advert that pays for them. Rejected when the game has left the level meanwhile: the advert
    /// is then not used up.
    static Promise<> Redeem(MovesOnSale sale, AdOptions watched);
};
