#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

struct BaseApiResponse;

/// The prize of an event, and the rank for which it is given.
struct EventPrize {
    std::vector<ItemCount> Items;
    int Place = 0;
};

/// Fetches the prize that the server gives at the end of an event, and reads from the server's answers what
/// the player gets. The player owns the items as soon as the answer is applied.
class EventRewards {
public:
    /// The items of the first drop in the server's answer, such as the gift for joining an event.
    static std::vector<ItemCount> OfStart(const BaseApiResponse& answer);
    /// The items of all drops that the server's answer has for the player, in their order.
    static std::vector<ItemCount> OfEnd(const BaseApiResponse& answer);

    /// Prepares the request for an event's prize. If needed, sends the player's points, and fetches the final
    /// points and the server's time. Rejected without a connection.
    static Promise<> PrepareEnd(std::int64_t timeEnd);

    /// Fetches the prize of an event by calling `way`, unless such a call is still running. With `isAwaited`,
    /// the player waits for the prize, and is told if the call fails or takes too long. If nobody waits for
    /// the prize when it comes, it is shown as soon as the player is free.
    static Promise<EventPrize> Fetch(const std::string& event, bool isAwaited,
                                     const std::function<Promise<EventPrize>()>& way);
};
