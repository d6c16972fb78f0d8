#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

struct BaseApiResponse;

/// The prize of an event, and the place for which it is given.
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

    /// Must be awaited before the server is asked for an event's prize. Sends the player's points and, if
    /// needed, fetches the final places. Rejected without a connection or an answer, or if only the device's
    /// wrong clock says that the event is over.
    static Promise<> PrepareEnd(std::int64_t timeEnd);

    /// Fetches the prize of an event by calling `way`, unless such a call is still running. With `isAwaited`,
    /// the player waits for the prize, and is told if it fails or takes too long. If nobody waits for the
    /// prize when it comes, it is shown as soon as the player is free.
    static Promise<EventPrize> Fetch(const std::string& event, bool isAwaited,
                                     const std::function<Promise<EventPrize>()>& way);
};
