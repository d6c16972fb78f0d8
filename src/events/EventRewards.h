#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

struct BaseApiResponse;

/// How an event has ended for the player, who owns the prize already.
struct EventPrize {
    std::vector<ItemCount> Items;
    int Place = 0;
};

/// What the server pays for joining an event and for a place in it. Applying its answer credits them.
class EventRewards {
public:
    /// The first drop of the answer.
    static std::vector<ItemCount> OfStart(const BaseApiResponse& answer);
    /// All of the player's drops, in their order.
    static std::vector<ItemCount> OfEnd(const BaseApiResponse& answer);

    /// Before asking for the end: the server has the player's points, and the model the places that it pays.
    /// Rejected without a connection or an answer, and when only a wrong clock says that this time is up.
    static Promise<> PrepareEnd(std::int64_t timeEnd);

    /// Goes this way to the prize of an event, unless that is under way already. With `isAwaited` the player
    /// waits for it, and is told when it fails or takes too long. It goes on all the same: what nobody waits
    /// for is shown as soon as the player is free.
    static Promise<EventPrize> Fetch(const std::string& event, bool isAwaited,
                                     const std::function<Promise<EventPrize>()>& way);
};
