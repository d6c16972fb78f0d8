#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

struct BaseApiResponse;

/// What the server pays for joining an event and for a place in it. Applying its answer credits them.
class EventRewards {
public:
    /// The first drop of the answer.
    static std::vector<ItemCount> OfStart(const BaseApiResponse& answer);
    /// All of the player's drops, in their order.
    static std::vector<ItemCount> OfEnd(const BaseApiResponse& answer);

    /// Before asking for the end. The journal and the profile set out first, since the server learns the
    /// player's points from them; then the model has the places that the server pays. Rejected without a
    /// connection or an answer, which the player is told, and when only a wrong clock says that this time is
    /// up.
    static Promise<> PrepareEnd(std::int64_t timeEnd, bool needLock = true);
};
