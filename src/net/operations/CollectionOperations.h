/*
 * Packs the arguments of each collection and card action into its request. The public constructors
 * fill a Request and hand it to the constructor that takes one; two of them then add the advert
 * that the player has watched. Operations that send the same data share one Request type and are
 * told apart by their action texts.
 */
#pragma once

#include "net/operations/Operation.h"

// Operations for the upgrades of bombs (collections) and for the albums of cards (card collections).

struct CollectionCraftOperation : Operation {
    struct Request : BaseApiRequest {
        int CollectionID = 0;
        int CraftItemIndex = 0;
        RECORD(Request);
    };
    CollectionCraftOperation(int collectionID, int craftItemIndex)
        : CollectionCraftOperation(Request{.CollectionID = collectionID, .CraftItemIndex = craftItemIndex}) {}
    OPERATION(CollectionCraftOperation);
};

// Needs the same two numbers as CollectionCraftOperation and so borrows its request. A member
// added there is sent with both actions.
struct CollectionUseOperation : Operation {
    using Request = CollectionCraftOperation::Request;
    CollectionUseOperation(int collectionID, int craftItemIndex)
        : CollectionUseOperation(Request{.CollectionID = collectionID, .CraftItemIndex = craftItemIndex}) {}
    OPERATION(CollectionUseOperation);
};

struct LocalCollectionChangeOperation : Operation {
    struct Request : BaseApiRequest {
        int ItemId = 0;
        RECORD(Request);
    };
    LocalCollectionChangeOperation(int itemId, const AdOptions* adOptions)
        : LocalCollectionChangeOperation(Request{.ItemId = itemId}) {
        // The advert's members belong to the base BaseApiRequest, which the designated initializer
        // above can't name, so they are set once the request exists. If `adOptions` is null, they
        // keep their defaults.
        RequestObject().UpdateByAdOptions(adOptions);
    }
    OPERATION(LocalCollectionChangeOperation);
};

struct LocalCollectionExchangeVirtual : Operation {
    using Request = LocalCollectionChangeOperation::Request;
    LocalCollectionExchangeVirtual(int itemId, const AdOptions* adOptions)
        : LocalCollectionExchangeVirtual(Request{.ItemId = itemId}) {
        RequestObject().UpdateByAdOptions(adOptions);
    }
    OPERATION(LocalCollectionExchangeVirtual);
};

struct CardCollectionChangeOperation : Operation {
    struct Request : BaseApiRequest {
        int CardId = 0;
        RECORD(Request);
    };
    explicit CardCollectionChangeOperation(int cardId)
        : CardCollectionChangeOperation(Request{.CardId = cardId}) {}
    OPERATION(CardCollectionChangeOperation);
};

// Takes the id of a whole album, not that of a card as CardCollectionChangeOperation does.
struct CardCollectionGetRewardOperation : Operation {
    struct Request : BaseApiRequest {
        int CollectionId = 0;
        RECORD(Request);
    };
    explicit CardCollectionGetRewardOperation(int collectionId)
        : CardCollectionGetRewardOperation(Request{.CollectionId = collectionId}) {}
    OPERATION(CardCollectionGetRewardOperation);
};
