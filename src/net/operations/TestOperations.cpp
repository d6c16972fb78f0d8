/*
 * Binds the test operations to their command names and lists the request members that are sent
 * with them.
 */
#include "net/operations/TestOperations.h"

OPERATION_KIND(AddItemsTestOperation, "add_items_test");
REQUEST_FIELDS(AddItemsTestOperation::Request, KEY("itemId", ItemId), KEY("count", Count));

OPERATION_KIND(AddMoneyTestOperation, "add_money_test");

OPERATION_KIND(PassCheatOperation, "pass_cheat", Unlogged);
REQUEST_FIELDS(PassCheatOperation::Request, FIELD(Type), FIELD(CheatAction), FIELD(Data));
