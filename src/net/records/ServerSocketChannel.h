#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// A push channel, as the records of teams, rooms and players name it.
struct ServerSocketChannel {
    std::string Name;
    std::string ServerId;
    std::string Pool;

    bool operator==(const ServerSocketChannel&) const = default;

    RECORD(ServerSocketChannel);
};
