/*
 * Ties the operations for bomb upgrades and card albums to their action texts and JSON keys.
 */
#include "net/operations/CollectionOperations.h"

OPERATION_KIND(CollectionCraftOperation, "cllscraft");
REQUEST_FIELDS(CollectionCraftOperation::Request, FIELD(CollectionID), FIELD(CraftItemIndex));

// The request type is that of CollectionCraftOperation, so it needs no field list here, and a
// change to those rows changes both actions.
OPERATION_KIND(CollectionUseOperation, "cllsuse");

OPERATION_KIND(LocalCollectionChangeOperation, "local_clls_change");
REQUEST_FIELDS(LocalCollectionChangeOperation::Request, KEY("item_id", ItemId));

OPERATION_KIND(LocalCollectionExchangeVirtual, "local_clls_exchange");

OPERATION_KIND(CardCollectionChangeOperation, "card_col_change");
REQUEST_FIELDS(CardCollectionChangeOperation::Request, KEY("card_id", CardId));

OPERATION_KIND(CardCollectionGetRewardOperation, "card_col_rwrd");
REQUEST_FIELDS(CardCollectionGetRewardOperation::Request, KEY("card_col_id", CollectionId));
