#pragma once

#include "net/operations/Operation.h"

/// The player pays for some bowls of soup, and gives them away.
struct SoupGiveOperation : Operation {
    struct Request : BaseApiRequest {
        int Bowls = 0;
        RECORD(Request);
    };
    explicit SoupGiveOperation(int bowls)
        : SoupGiveOperation(Request{.Bowls = bowls}) {}
    OPERATION(SoupGiveOperation);
};
