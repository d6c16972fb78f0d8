#pragma once

#include "engine/core/Promise.h"

/// Deletes the player's account on this device after the server has deleted it. The server's answer may be
/// lost, so the request is noted before it is sent. If the server refuses the account later, the device
/// deletes it only with this note.
class AccountDeletion {
public:
    static void NoteAsked();
    static bool WasAsked();
    /// Resolves to true if the server still accepts the account, so the deletion has failed. If the server
    /// refuses the account, the game reloads, so that the new load can complete the deletion.
    static Promise<bool> HasFailed();
    /// Removes the note of the request.
    static void Forget();
    /// Deletes the account and its saved game from the device, and reloads the game for a new player.
    static void Complete();
};
