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

    Map Params;

    template <class Window>
    ServerLogsParams& AddWinToParams(const Window* window) {
        if (window) Params["win"] = window->ClassName();
        return *this;
    }
    /// Equal keys are replaced.
    ServerLogsParams& AddCustomParams(const Map& params);
    ServerLogsParams& AddEvent(const PopupData* event);
    /// The bank positions that the offer sells.
    ServerLogsParams& AddOffer(const PopupData* offer);

    std::string ToString() const;
};
