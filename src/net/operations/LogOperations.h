#pragma once

#include "net/operations/Operation.h"

// Operations that tell the server afterwards what has happened.

/// Reports one event to the server: see ServerLogs.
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

/// Uploads the oldest records of the journal.
struct LogQueriesOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<RawJson> Logs;
        RECORD(Request);
    };
    explicit LogQueriesOperation(std::vector<RawJson> logs)
        : LogQueriesOperation(Request{.Logs = std::move(logs)}) {}
    OPERATION(LogQueriesOperation);
};
