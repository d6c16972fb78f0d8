#pragma once

#include "net/query/HttpChannel.h"

/// The direct way to the server: at once, beside whatever else is under way, without a number, a lock or a
/// window. Without a network the request is dropped and never answered.
class QueryManagerAsync : public HttpChannel {
public:
    QueryManagerAsync()
        : HttpChannel("[QueryManagerAsync] ") {}

    Answer Send(const Operation& operation, bool needLock) override;
    void MultiRequest(const Operation& operation) override {}
};
