#pragma once

#include "engine/core/Promise.h"

/// The server deletes an account first, and the device follows. Should the answer be lost, the device would
/// be left with keys that nobody knows, and could never connect again. So the request is noted before it
/// leaves: a server that then refuses the account, and names another for this install, has carried it out.
/// Without the note nothing is emptied, as a server may also have lost its accounts.
class AccountDeletion {
public:
    static void NoteAsked();
    static bool WasAsked();
    /// Asks the server whether it still has the account. When it hasn't, the next load completes this. The
    /// note stays until then, as a request may also come late.
    static Promise<bool> HasFailed();
    /// The server has turned out to know the account still.
    static void Forget();
    /// Empties the device, and loads the game for a new player.
    static void Complete();
};
