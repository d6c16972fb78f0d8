#pragma once

#include "engine/core/Promise.h"
#include "net/records/ServerGlobalData.h"
#include "net/records/ServerUser.h"

/// The saved game that the server holds of this player. SaveChoice says whether it goes on; here it is
/// fetched or given up.
class ServersGame {
public:
    enum class Asker {
        Load,
        Nobody, ///< the player is at play, and goes on while the answer is on its way
        Player,
    };
    /// False when the server has sent no game to take. So it is for a load, too, when that has read the
    /// device's game meanwhile, and for nobody when the player is busy by then: it is settled when they are
    /// free. And so it is when something was won here on the way, or the server's game has less: this one
    /// isn't given up unasked.
    static Promise<bool> Take(Asker asker);
    /// Puts this game in the place of the device's. Gives what is wrong with the game, or "".
    static Promise<std::string> Save(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global);
    /// The game of the device goes on. It gets what was paid for in the other one, as far as the server hands
    /// that out. True when the server has heard; it is told until it has, but the player doesn't wait for
    /// long.
    static Promise<bool> Refuse();
};
