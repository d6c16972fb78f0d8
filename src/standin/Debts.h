#pragma once

#include "net/records/ServerUser.h"

/// What the stand-in server has given to a player, or taken: the price of a team. The answer that brought it
/// may get lost, so it is told again with every "info_server" and every upload of the journal, until that
/// shows that the device has it. The device credits it once.
struct SavedDebts {
    static constexpr const char* Key = "debts";

    std::vector<ServerDrop> Gifts;
    int Count = 0; ///< so far

    /// Gives it as it is to be told.
    const ServerDrop& Add(ServerDrop gift);

    RECORD(SavedDebts);
};
