#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// The address of the push server. The game's server tells it when the game connects.
struct WebSocketSettings {
    std::string Host;
    int Port = 0;
    std::string VirtualHost;
    bool Plain = false; ///< without encryption; ignored unless `Host` is 127.0.0.1

    RECORD(WebSocketSettings);
};
