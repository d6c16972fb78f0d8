/*
 * Names the two log uploads and maps their members to JSON keys; "data" is left out when null.
 */
#include "net/operations/LogOperations.h"

OPERATION_KIND(LogOperation, "fllogs");
REQUEST_FIELDS(LogOperation::Request, KEY("act", Act) LATE_ROWS KEY("data", Data).OmitNull());

OPERATION_KIND(LogQueriesOperation, "fllogs2");
REQUEST_FIELDS(LogQueriesOperation::Request, KEY("logs", Logs));
