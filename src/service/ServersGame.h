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
        Nobody, ///< the program asks by itself, and the player plays on meanwhile
        Player,
    };
    /// Fetches the server's saved game, and stores it in place of the device's. Resolves to false if the
    /// device's game stays:
    /// - the server has sent no game that can be used,
    /// - the player has won something on the device meanwhile, or the server's game lacks progress that this
    ///   device had uploaded,
    /// - the load that asks (`Load`) has read the device's game by then, or the player can't be interrupted
    ///   (`Nobody`).
    static Promise<bool> Take(Asker asker);
    /// Stores a game that the server has sent in place of the device's. Resolves to an error text, or to ""
    /// on success.
    static Promise<std::string> Save(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global);
    /// Keeps the device's saved game, and takes over from the server's game what was paid for there. Resolves
    /// to true if the server has confirmed the choice within some seconds. Otherwise the program goes on
    /// telling the server in the background.
    static Promise<bool> Refuse();
};
