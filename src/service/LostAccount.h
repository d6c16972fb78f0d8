#pragma once

#include "core/UpCall.h"
#include "engine/core/Promise.h"

/// The server has refused the account of this device, and knows its install by another one or not at all: the
/// account was deleted on another device, or the server has lost it. The game lies whole on this one, and its
/// player may go on with it under a new account. Nothing changes before they have said so.
class LostAccount {
public:
    static constexpr const char* FormerKeysFile = "former_accounts";

    static void NoteFound(bool isInstallKnown);
    static bool IsFound();
    /// The next start gets this device a new account, as it does for a newcomer, and the game goes on under
    /// it. The old keys stay in a file. False, with nothing changed, when the disk doesn't take that.
    static bool LeaveBehind();

    /// For a game that runs already. One that can't be loaded tells its player by itself.
    static inline FlowCall<Promise<>()> TellPlayer;
};
