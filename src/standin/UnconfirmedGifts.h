#pragma once

#include "net/records/ServerUser.h"

/// Items that the stand-in server has given to a player, or has taken as a price, and that the device may not
/// have credited yet. The server sends them again until the journal shows that the device has them. The
/// device credits each entry once.
struct SavedDebts {
    static constexpr const char* Key = "debts";

    std::vector<ServerDrop> Gifts;
    int Count = 0; ///< how many ids `Add` has made

    /// Adds a gift, and returns it with its id, ready to be sent.
    const ServerDrop& Add(ServerDrop gift);

    RECORD(SavedDebts);
};
