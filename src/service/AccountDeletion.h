#pragma once

#include "engine/core/Promise.h"

/// Deletes the player's account on this device after the server has deleted it. If the server's answer is
/// lost, the device keeps keys that no server knows, and could never connect again. So the request is noted
/// before it is sent. If the server then refuses the account, and names another one for this install, the
/// request has been carried out. Without the note nothing is deleted here, because the server may also have
/// lost its accounts.
class AccountDeletion {
public:
    static void NoteAsked();
    static bool WasAsked();
    /// Resolves to true if the server still accepts the account, so the deletion has failed. If the server
    /// refuses the account, the game reloads, so that the new load can complete the deletion. The note of the
    /// request stays until then, because the request may arrive late.
    static Promise<bool> HasFailed();
    /// Removes the note of the request, because the server still has the account, or the deletion is
    /// complete.
    static void Forget();
    /// Deletes the account and its saved game from the device, and reloads the game for a new player.
    static void Complete();
};
