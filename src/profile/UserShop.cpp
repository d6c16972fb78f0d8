/*
 * Buys shop items by sending an `ItemBuyOperation`. The public methods differ only in the
 * operation they build and the flags they pass; `Buy` does the check, the sending and the sound
 * for them.
 */
#include "profile/UserShop.h"

#include "config/SoundManager.h"
#include "config/bank/ShopItem.h"
#include "net/operations/ItemOperations.h"
#include "profile/GameChecks.h"
#include "profile/SendAndApply.h"

static Promise<std::shared_ptr<BaseApiResponse>> Buy(const ShopItem* shopItem, ItemBuyOperation operation,
                                                     bool checkEnoughPrice, bool needSound) {
    // Throwing inside the coroutine rejects the promise before anything is sent. An item without
    // prices skips the check.
    if (checkEnoughPrice && !shopItem->Prices.empty() && !Game::Checks->EnoughItems(shopItem->Price(), true))
        throw Rejection();
    const auto answer = co_await SendAndApply(std::move(operation));
    // Reached only if the operation succeeded, since a rejection is rethrown by `co_await`.
    if (needSound && Game::Sound) Game::Sound->PlayPurchase();
    co_return answer;
}

Promise<> UserShop::BuyItem(const ShopItem* shopItem, bool checkEnoughPrice) {
    return Buy(shopItem, ItemBuyOperation(shopItem), checkEnoughPrice, true).WithoutValue();
}

Promise<std::shared_ptr<BaseApiResponse>> UserShop::BuyItemWithParams(const ShopItem* shopItem, int count,
                                                                      bool checkEnoughPrice, bool drop,
                                                                      bool needSound) {
    return Buy(shopItem, ItemBuyOperation(shopItem, nullptr, count, drop), checkEnoughPrice, needSound);
}

// The advert takes the place of a payment, so the price isn't checked.
Promise<> UserShop::BuyItem(const ShopItem* shopItem, const AdOptions& adOptions) {
    return Buy(shopItem, ItemBuyOperation(shopItem, &adOptions), false, true).WithoutValue();
}
