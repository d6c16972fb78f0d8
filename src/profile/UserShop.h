#pragma once

#include "engine/core/Promise.h"

class ShopItem;
struct AdOptions;
struct BaseApiResponse;

/// Buys items that the shop sells for coins, for other items, or for an advert. If `checkEnoughPrice` is true
/// and the player can't pay for one item, the bank opens, and the promise is rejected. The promise is also
/// rejected if the purchase is refused.
class UserShop : public Counted {
public:
    Promise<> BuyItem(const ShopItem* shopItem, bool checkEnoughPrice);
    /// Buys the shop item `count` times. With `drop`, the answer lists them in its `Drop`, so that the caller
    /// can show them as a reward.
    Promise<std::shared_ptr<BaseApiResponse>>
    BuyItemWithParams(const ShopItem* shopItem, int count, bool checkEnoughPrice, bool drop, bool needSound);
    /// Buys the item for an advert that the player has watched.
    Promise<> BuyItem(const ShopItem* shopItem, const AdOptions& adOptions);
};
