#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// Where the server pushes from; it says so when the game connects.
struct WebSocketSettings {
    std::string Host;
    int Port = 0;
    std::string VirtualHost;

    RECORD(WebSocketSettings);
};
