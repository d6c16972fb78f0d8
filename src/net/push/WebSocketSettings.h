#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// Where the server pushes from; it says so when the game connects.
struct WebSocketSettings {
    std::string Host;
    int Port = 0;
    std::string VirtualHost;
    bool Plain = false; ///< no encryption; heeded only for a server on this machine

    RECORD(WebSocketSettings);
};
