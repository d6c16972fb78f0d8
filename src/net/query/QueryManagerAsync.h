#pragma once

#include "net/query/HttpChannel.h"

/// Sends each request at once, even while others are under way, and without a sequence number. A failure
/// opens no window. If there is no network, or after `Invalidate`, the request is dropped, and its promise
/// stays pending.
class QueryManagerAsync : public HttpChannel {
public:
    QueryManagerAsync()
        : HttpChannel("[QueryManagerAsync] ") {}

    Answer Send(const Operation& operation, bool needLock) override;
    void MultiRequest(const Operation& operation) override {}
};
