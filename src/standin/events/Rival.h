#pragma once

#include <cstdint>
#include <string>

struct InventedPlayer;
struct RoomKind;
class StandInServer;

/// How an invented player has come along in a room of an event.
struct Rival {
    struct Beginnings {
        std::int64_t Run;  ///< 0 in rooms that a former version has saved
        std::int64_t Room; ///< when the player came
    };

    std::string Uid;
    int Score = 0; ///< -1 once the rival has lost a level where that ends everything
    std::int64_t LastScored = 0;

    static Rival At(std::int64_t time, const InventedPlayer& player, const StandInServer& server,
                    const RoomKind& kind, Beginnings beginnings);
};
