#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"

struct BaseApiResponse;

/// The prize of an event, which the player owns already, and the place for which it was given.
struct EventPrize {
    std::vector<ItemCount> Items;
    int Place = 0;
};

/// Fetches what the server gives to a player for joining an event, and for a place at its end. The player
/// owns the items as soon as the server's answer is applied.
class EventRewards {
public:
    /// The items of the first drop in the server's answer, such as the gift for joining an event.
    static std::vector<ItemCount> OfStart(const BaseApiResponse& answer);
    /// The items of all drops that the server's answer has for the player, in their order.
    static std::vector<ItemCount> OfEnd(const BaseApiResponse& answer);

    /// Prepares the end of an event, before the server is asked for the prize: sends the player's points to
    /// the server and, if the event's time is up, fetches the final places. Rejected without a connection or
    /// an answer, and if only the device's wrong clock says that the time is up.
    static Promise<> PrepareEnd(std::int64_t timeEnd);

    /// Fetches the prize of an event by calling `way`, unless such a call is still running. With `isAwaited`,
    /// the player waits for the prize, and is told if it fails or takes too long; the call goes on all the
    /// same. If nobody waits for the prize when it comes, it is shown as soon as the player is free.
    static Promise<EventPrize> Fetch(const std::string& event, bool isAwaited,
                                     const std::function<Promise<EventPrize>()>& way);
};
