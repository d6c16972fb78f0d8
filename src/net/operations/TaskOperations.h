/*
 * Declares operations that carry at most an index or ids, and so leave it to the answering side to
 * work out the result. Each public constructor packs its arguments into a `Request` and delegates
 * to the constructor from OPERATION, through which Operation fills the envelope. Where there is no
 * own `Response`, the answer is a plain BaseApiResponse.
 */
#pragma once

#include "net/operations/Operation.h"
#include "net/records/ServerGameTasks.h"

// Operations for daily tasks, for locations and their tasks (quests), and for chests with rewards.

struct TaskGenerateOperation : Operation {
    struct Response : BaseApiResponse {
        Maybe<ServerGameTasks> Tasks;
        RECORD(Response);
    };
    // The default constructor passes on an inherited BaseApiRequest, so nothing but the envelope
    // is sent.
    PLAIN_OPERATION(TaskGenerateOperation);
};

struct TaskGetRewardOperation : Operation {
    struct Request : BaseApiRequest {
        int Index = 0;
        RECORD(Request);
    };
    explicit TaskGetRewardOperation(int index)
        : TaskGetRewardOperation(Request{.Index = index}) {}
    OPERATION(TaskGetRewardOperation);
};

struct QuestFinishOperation : Operation {
    struct Request : BaseApiRequest {
        int QuestId = 0;
        int LocationId = 0;
        RECORD(Request);
    };
    // Both arguments are of type int, so the compiler won't notice if they are swapped.
    QuestFinishOperation(int questId, int locationId)
        : QuestFinishOperation(Request{.QuestId = questId, .LocationId = locationId}) {}
    OPERATION(QuestFinishOperation);
};

struct LocationAdvanceOperation : Operation {
    struct Request : BaseApiRequest {
        int LocationId = 0;
        RECORD(Request);
    };
    explicit LocationAdvanceOperation(int locationId)
        : LocationAdvanceOperation(Request{.LocationId = locationId}) {}
    OPERATION(LocationAdvanceOperation);
};

struct MarathonGetRewardOperation : Operation {
    PLAIN_OPERATION(MarathonGetRewardOperation);
};

struct TimeRewardGetChestOperation : Operation {
    struct Request : BaseApiRequest {
        std::string ChestId;
        RECORD(Request);
    };
    // Chests are named by a text, unlike tasks, which use a number, though both travel under the
    // key `id`.
    explicit TimeRewardGetChestOperation(std::string chestId)
        : TimeRewardGetChestOperation(Request{.ChestId = std::move(chestId)}) {}
    OPERATION(TimeRewardGetChestOperation);
};
