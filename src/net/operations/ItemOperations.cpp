/*
 * Names the actions that buy, use up or credit items, and maps their members to JSON keys.
 */
#include "net/operations/ItemOperations.h"

#include "config/bank/ShopItem.h"
#include "config/items/Item.h"

OPERATION_KIND(ItemBuyOperation, "itembuy");
REQUEST_FIELDS(ItemBuyOperation::Request, KEY("id", ShopItemId), KEY("count", Count).OmitNull(),
               KEY("drop", AsDrop).OmitDefault());
RESPONSE_FIELDS(ItemBuyOperation::Response, KEY("buy_with_state", BuyWithState));

// Reads shopItem->Id at once, so `shopItem` mustn't be null. An empty `count` leaves "count" out,
// while a count of 0 is still written.
ItemBuyOperation::ItemBuyOperation(const ShopItem* shopItem, const AdOptions* adOptions,
                                   std::optional<int> count, bool asDrop)
    : ItemBuyOperation(Request{.ShopItemId = shopItem->Id, .Count = count, .AsDrop = asDrop}) {
    // Comes after the delegation, because the request object must exist before the advert's
    // options can go into it.
    RequestObject().UpdateByAdOptions(adOptions);
}

OPERATION_KIND(ItemUseOperation, "itemuse");
REQUEST_FIELDS(ItemUseOperation::Request, KEY("id", ItemId), KEY("cnt", Count));

// `item` is read without a test, so it mustn't be null.
ItemUseOperation::ItemUseOperation(const Item* item, int count)
    : ItemUseOperation(Request{.ItemId = item->Id, .Count = count}) {}

OPERATION_KIND(AddServerDropOperation, "addServDrop");
REQUEST_FIELDS(AddServerDropOperation::Request, KEY("drop", Drop));
