/*
 * Ties the operations for tasks, locations and chests to their actions and JSON keys, all with the
 * default OperationWay.
 */
#include "net/operations/TaskOperations.h"

OPERATION_KIND(TaskGenerateOperation, "task_generate");
RESPONSE_FIELDS(TaskGenerateOperation::Response, KEY("game_tasks", Tasks).OmitNull());

OPERATION_KIND(TaskGetRewardOperation, "task_rwrd");
REQUEST_FIELDS(TaskGetRewardOperation::Request, KEY("id", Index));

OPERATION_KIND(QuestFinishOperation, "quest_end");
REQUEST_FIELDS(QuestFinishOperation::Request, KEY("q", QuestId), KEY("l", LocationId));

OPERATION_KIND(LocationAdvanceOperation, "loc_advance");
REQUEST_FIELDS(LocationAdvanceOperation::Request, KEY("l", LocationId));

// Needs no field table of its own: `Request` and `Response` are the base types inherited from
// Operation.
OPERATION_KIND(MarathonGetRewardOperation, "marathon");

OPERATION_KIND(TimeRewardGetChestOperation, "time_rwrd_get");
REQUEST_FIELDS(TimeRewardGetChestOperation::Request, KEY("id", ChestId));
