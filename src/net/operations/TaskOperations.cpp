#include "net/operations/TaskOperations.h"

OPERATION_KIND(TaskGenerateOperation, "task_generate", ToServer);
RESPONSE_FIELDS(TaskGenerateOperation::Response, KEY("game_tasks", Tasks).OmitNull());

OPERATION_KIND(TaskGetRewardOperation, "task_rwrd", ToServer);
REQUEST_FIELDS(TaskGetRewardOperation::Request, KEY("id", Index));

OPERATION_KIND(QuestFinishOperation, "quest_end", OnDevice);
REQUEST_FIELDS(QuestFinishOperation::Request, KEY("q", QuestId), KEY("l", LocationId));

OPERATION_KIND(LocationAdvanceOperation, "loc_advance", OnDevice);
REQUEST_FIELDS(LocationAdvanceOperation::Request, KEY("l", LocationId));

OPERATION_KIND(MarathonGetRewardOperation, "marathon", OnDevice);

OPERATION_KIND(TimeRewardGetChestOperation, "time_rwrd_get", ToServer);
REQUEST_FIELDS(TimeRewardGetChestOperation::Request, KEY("id", ChestId));
