#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"

#include <string>

class PopupData;

/// What an analytics event says about itself, gathered step by step:
///     ServerLogsParams::OfWindow(window).AddEvent(event)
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

    /// {"user": 1} for what the player did, {"user": 0} for what came by itself.
    static Map OfUser(bool byUser) { return {{"user", byUser ? 1 : 0}}; }

    Map Params;

    template <class Window>
    ServerLogsParams& AddWinToParams(const Window* window) {
        if (window) Params["win"] = window->ClassName();
        return *this;
    }
    /// Equal keys are replaced.
    ServerLogsParams& AddCustomParams(const Map& params);
    ServerLogsParams& AddEvent(const PopupData* event);
    /// The numbers of these positions replace those that were added before.
    ServerLogsParams& AddBankItems(const std::vector<int>& positionIds);
    /// The bank positions that the offer sells.
    ServerLogsParams& AddOffer(const PopupData* offer);

    std::string ToString() const;
};
