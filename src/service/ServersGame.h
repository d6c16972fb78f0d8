#pragma once

#include "engine/core/Promise.h"
#include "net/records/ServerGlobalData.h"
#include "net/records/ServerUser.h"

/// Fetches the saved game that the server holds of this player, or tells the server that the device keeps its
/// own one. SaveChoice decides which of the two goes on.
class ServersGame {
public:
    enum class Asker {
        Load,
        Nobody, ///< the program fetches the server's saved game while the player plays on
        Player,
    };
    /// Fetches the server's saved game, and stores it in place of the device's. Resolves to false if the
    /// device's game stays, such as when the player has won something meanwhile.
    static Promise<bool> Take(Asker asker);
    /// Stores a saved game from the server in place of the device's. Resolves to an error text, or to "" on
    /// success.
    static Promise<std::string> Save(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global);
    /// Keeps the device's saved game, and takes over from the server's game what was paid for there. Resolves
    /// to false if the server hasn't confirmed the choice within some seconds. The program then goes on
    /// telling the server in the background.
    static Promise<bool> Refuse();
};
