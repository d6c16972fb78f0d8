/*
 * Ties the operations for chat messages and item requests to their action texts, their ways of
 * sending and the JSON keys of their requests.
 */
#include "net/operations/ChatOperations.h"

OPERATION_KIND(ChatSendMessageOperation, "cmmntchat", ToServerUntilSent);
REQUEST_FIELDS(ChatSendMessageOperation::Request, KEY("id", CommunityId), KEY("text", Text));

OPERATION_KIND(CommunityRequestItemSendOperation, "cmmnt_items_request_send",
               {.Options = {true, false, true}});
REQUEST_FIELDS(CommunityRequestItemSendOperation::Request, KEY("item_id", ItemId),
               KEY("item_cnt", ItemCount));

OPERATION_KIND(CommunityRequestItemsAddOperation, "cmmnt_items_request_add", ToServerOrTell);
REQUEST_FIELDS(CommunityRequestItemsAddOperation::Request, KEY("fid", MemberUid),
               KEY("request_id", RequestId).OmitDefault());

OPERATION_KIND(CommunityRequestItemsGetOperation, "cmmnt_items_request_get",
               {.Options = {true, false, false}});
// The constructor turns a negative id into 0, and OmitDefault leaves out 0: for -1, the JSON has
// no `request_id` at all.
REQUEST_FIELDS(CommunityRequestItemsGetOperation::Request, KEY("request_id", RequestId).OmitDefault());
