#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

class ShopItem;
struct AdOptions;

/// A shop entry that gives moves, for coins or for an advert. `Buy` and `Redeem` buy the moves as an item and
/// use it up at once. The caller then adds the moves to the level.
struct MovesOnSale {
    /// `Entry` stays null if this shop entry is null or gives no moves. Nothing is on sale then.
    explicit MovesOnSale(const ShopItem* entry = nullptr);
    /// Returns the number of seconds that stand for these moves if the running level is played against the
    /// clock, and otherwise `moves`.
    static int InThisLevel(int moves);
    /// Removes the moves from these items, and returns their number as `InThisLevel` converts it. 0 if there
    /// are none.
    static int TakeMoves(std::vector<ItemCount>& items);

    const ShopItem* Entry;
    ItemCount Goods;
    int Moves = 0;

    /// The name of the shop entry in the level's report.
    std::string Position() const;
    bool IsAdvertLoaded() const;

    /// Buys the moves for coins. If the player has too few coins, opens the shop and rejects the promise.
    static Promise<> Buy(MovesOnSale sale);
    /// Reports the watched advert to the server, and gets the moves for it. Rejected if the level is gone by
    /// now. The advert isn't reported then, so it isn't used up.
    static Promise<> Redeem(MovesOnSale sale, AdOptions watched);
};
