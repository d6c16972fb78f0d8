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

    /// Before asking for the end: false, and the player is told, when there is no connection. Otherwise the
    /// journal and the profile set out first, since the server learns the player's points from them.
    static bool PrepareEnd();
};
