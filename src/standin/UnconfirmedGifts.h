#pragma once

#include "net/records/ServerUser.h"

/// Items that the stand-in server has given to a player, or has taken as the price of a team, but which the
/// device possibly hasn't credited yet. As answers get lost, the server repeats each entry with every
/// "info_server" and every upload of the journal, until the journal shows that the device has the entry. The
/// device credits each entry once.
struct SavedDebts {
    static constexpr const char* Key = "debts";

    std::vector<ServerDrop> Gifts;
    int Count = 0; ///< how many ids `Add` has made; part of the next id

    /// Adds a gift, and returns it with its id, ready to be sent.
    const ServerDrop& Add(ServerDrop gift);

    RECORD(SavedDebts);
};
