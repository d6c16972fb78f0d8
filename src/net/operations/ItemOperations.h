#pragma once

#include "net/operations/Operation.h"

class Item;
class ShopItem;

// Buying and spending items, and taking what the server gives.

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
        std::string GiftId; ///< of one that may be handed in twice; only for the device
        RECORD(Request);
    };
    explicit AddServerDropOperation(ServerDrop drop)
        : AddServerDropOperation(Request{.Drop = std::move(drop)}) {}
    OPERATION(AddServerDropOperation);
};
