#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// The name and the server of a push channel, on which the game hears news of a team, a room or a player.
struct ServerSocketChannel {
    std::string Name;
    std::string ServerId;
    std::string Pool;

    bool operator==(const ServerSocketChannel&) const = default;

    RECORD(ServerSocketChannel);
};
