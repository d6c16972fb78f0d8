#pragma once

#include "engine/core/Promise.h"

class ShopItem;
struct AdOptions;
struct BaseApiResponse;

/// Buys what the game sells for its own money or for an advert. Whoever is short of the price and has it
/// checked is shown the bank; then, and when the purchase is refused, the promise is rejected without a
/// sound.
class UserShop : public Counted {
public:
    Promise<> BuyItem(const ShopItem* shopItem, bool checkEnoughPrice);
    /// With `drop` the goods are listed in the answer's drop, for the caller to present.
    Promise<std::shared_ptr<BaseApiResponse>>
    BuyItemWithParams(const ShopItem* shopItem, int count, bool checkEnoughPrice, bool drop, bool needSound);
    /// Paid by this advert.
    Promise<> BuyItem(const ShopItem* shopItem, const AdOptions& adOptions);
};
