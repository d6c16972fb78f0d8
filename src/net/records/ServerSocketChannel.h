#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// A channel on which a push server sends news to the game.
struct ServerSocketChannel {
    std::string Name;
    std::string ServerId;
    std::string Pool;

    bool operator==(const ServerSocketChannel&) const = default;

    RECORD(ServerSocketChannel);
};
