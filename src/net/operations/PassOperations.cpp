/*
 * Ties the pass operations to their actions and JSON keys. None of them names an OperationWay, so
 * they ask for no error window and the queue may send them again.
 */
#include "net/operations/PassOperations.h"

OPERATION_KIND(PassStartOperation, "pass_init");
RESPONSE_FIELDS(PassStartOperation::Response, KEY("etime", EndTime));

OPERATION_KIND(PassEndOperation, "pass_end");
RESPONSE_FIELDS(PassEndOperation::Response, KEY("rwrd", Reward).OmitNull(), KEY("cash", Cash).OmitNull());

OPERATION_KIND(PassRewardOperation, "pass_rwrd");
REQUEST_FIELDS(PassRewardOperation::Request, KEY("type", Type).OmitNull(), KEY("t", ThresholdId),
               KEY("prm", Premium), KEY("rwrd", Reward));
// `EndTime` is optional, so code can tell an answer without an end time from one with 0.
RESPONSE_FIELDS(PassRewardOperation::Response, KEY("etime", EndTime));

OPERATION_KIND(LocalPassCmmntGiftOperation, "pass_gift");
REQUEST_FIELDS(LocalPassCmmntGiftOperation::Request, KEY("fuid", FriendUid).OmitNull(),
               KEY("type", Type).OmitNull());
