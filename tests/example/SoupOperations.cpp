/*
 * Names the soup operation and the key of its request.
 */
#include "example/SoupOperations.h"

OPERATION_KIND(SoupGiveOperation, "soup_give");
REQUEST_FIELDS(SoupGiveOperation::Request, KEY("bowls", Bowls));
