#pragma once

#include <cstdint>
#include <string>

struct InventedPlayer;
struct RoomKind;
class StandInServer;

/// The points of an invented player in a room of an event.
struct Rival {
    struct Beginnings {
        std::int64_t Run;  ///< when the event's run began; 0 in a room that a former version has saved
        std::int64_t Room; ///< when the real player joined the room
    };

    std::string Uid;
    int Score = 0; ///< the rival's points; -1 once the rival has lost a level in a race with stages
    std::int64_t LastScored = 0;

    static Rival At(std::int64_t time, const InventedPlayer& player, const StandInServer& server,
                    const RoomKind& kind, Beginnings beginnings);
};
