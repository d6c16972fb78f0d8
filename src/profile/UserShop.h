#pragma once

#include "engine/core/Promise.h"

class ShopItem;
struct AdOptions;
struct BaseApiResponse;

/// Buys items that the shop sells for coins, for other items, or for an advert. With `checkEnoughPrice`, the
/// bank opens if the player can't pay. A failed purchase rejects the promise.
class UserShop : public Counted {
public:
    Promise<> BuyItem(const ShopItem* shopItem, bool checkEnoughPrice);
    /// Buys the shop item `count` times. With `drop`, the answer lists the bought items in its `Drop`.
    Promise<std::shared_ptr<BaseApiResponse>>
    BuyItemWithParams(const ShopItem* shopItem, int count, bool checkEnoughPrice, bool drop, bool needSound);
    /// Buys the item for an advert that the player has watched.
    Promise<> BuyItem(const ShopItem* shopItem, const AdOptions& adOptions);
};
