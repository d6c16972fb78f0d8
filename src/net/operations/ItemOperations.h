#pragma once

#include "net/operations/Operation.h"

class Item;
class ShopItem;

// Operations that buy items, use them up, or credit rewards.

struct ItemBuyOperation : Operation {
    struct Request : BaseApiRequest {
        int ShopItemId = 0;
        std::optional<int> Count;
        bool AsDrop = false;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        std::string BuyWithState;
        RECORD(Response);
    };
    explicit ItemBuyOperation(const ShopItem* shopItem, const AdOptions* adOptions = nullptr,
                              std::optional<int> count = {}, bool asDrop = false);
    OPERATION(ItemBuyOperation);
};

struct ItemUseOperation : Operation {
    struct Request : BaseApiRequest {
        int ItemId = 0;
        int Count = 0;
        RECORD(Request);
    };
    ItemUseOperation(const Item* item, int count);
    OPERATION(ItemUseOperation);
};

struct AddServerDropOperation : Operation {
    struct Request : BaseApiRequest {
        ServerDrop Drop;
        /// The device's own id of a gift that came while the game was loading; not in the request's JSON.
        std::string GiftId;
        RECORD(Request);
    };
    explicit AddServerDropOperation(ServerDrop drop)
        : AddServerDropOperation(Request{.Drop = std::move(drop)}) {}
    OPERATION(AddServerDropOperation);
};
