#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"

#include <string>

class PopupData;

/// Collects the parameters of one event for the statistics, step by step:
///     ServerLogsParams::OfWindow(window).AddOffer(offer)
class ServerLogsParams {
public:
    using Map = OrderedMap<std::string, Json>;

    ServerLogsParams() = default;
    explicit ServerLogsParams(Map params)
        : Params(std::move(params)) {}
    template <class Window>
    static ServerLogsParams OfWindow(const Window* window) {
        return ServerLogsParams().AddWinToParams(window);
    }

    /// Says who has caused an event: {"user": 1} for the player, {"user": 0} for the game itself.
    static Map OfUser(bool byUser) { return {{"user", byUser ? 1 : 0}}; }

    Map Params;

    template <class Window>
    ServerLogsParams& AddWinToParams(const Window* window) {
        if (window) Params["win"] = window->ClassName();
        return *this;
    }
    /// Adds parameters. If a key exists already, its value is replaced.
    ServerLogsParams& AddCustomParams(const Map& params);
    ServerLogsParams& AddEvent(const PopupData* event);
    /// Sets the bank positions in place of all that were added before. An empty list changes nothing.
    ServerLogsParams& AddBankItems(const std::vector<int>& positionIds);
    /// Adds the bank positions that the offer sells.
    ServerLogsParams& AddOffer(const PopupData* offer);

    std::string ToString() const;
};
