/*
 * Binds each temple operation to its command name on the server and maps the members of its
 * request or response to wire keys. The quoted names and keys form the protocol, so they stay as
 * they are even if a C++ member is renamed.
 */
#include "net/operations/TempleOperations.h"

OPERATION_KIND(TempleInitOperation, "temple_init", ToServerOrTell);
OPERATION_KIND(TempleEndOperation, "temple_end", {.Options = {true, false, false}});

OPERATION_KIND(TempleClearOperation, "temple_clear");
REQUEST_FIELDS(TempleClearOperation::Request, KEY("type", Type).OmitDefault());

// A coordinate of 0 equals its default and is left out: of x 0 and y 3, only y is sent.
OPERATION_KIND(TempleOpenBlockOperation, "temple_open_block");
REQUEST_FIELDS(TempleOpenBlockOperation::Request, KEY("type", Type).OmitDefault(),
               KEY("field_id", FieldId).OmitDefault(), KEY("x", X).OmitDefault(), KEY("y", Y).OmitDefault());

OPERATION_KIND(TempleCollectFieldItemsOperation, "temple_collect_field_item");
REQUEST_FIELDS(TempleCollectFieldItemsOperation::Request, KEY("type", Type).OmitDefault(),
               KEY("field_id", FieldId).OmitDefault(), KEY("field_items", FieldItems).OmitDefault());

OPERATION_KIND(TempleFinishFieldOperation, "temple_finish_field");
REQUEST_FIELDS(TempleFinishFieldOperation::Request, KEY("type", Type).OmitDefault(),
               KEY("field_id", FieldId).OmitDefault());
RESPONSE_FIELDS(TempleFinishFieldOperation::Response, KEY("reward", Reward));
