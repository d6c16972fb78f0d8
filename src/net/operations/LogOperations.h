#pragma once

#include "net/operations/Operation.h"

// What the server hears afterwards.

/// One event of the statistics; see ServerLogs.
struct LogOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Act;
        Json Data;
        RECORD(Request);
    };
    LogOperation(std::string act, Json data)
        : LogOperation(Request{.Act = std::move(act), .Data = std::move(data)}) {}
    OPERATION(LogOperation);
};

/// The oldest records of the journal.
struct LogQueriesOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<RawJson> Logs;
        RECORD(Request);
    };
    explicit LogQueriesOperation(std::vector<RawJson> logs)
        : LogQueriesOperation(Request{.Logs = std::move(logs)}) {}
    OPERATION(LogQueriesOperation);
};
