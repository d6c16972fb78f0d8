#pragma once

/// The server deletes an account first, and the device follows. Should the answer be lost, the device would
/// be left with keys that nobody knows, and could never connect again. So the request is noted before it
/// leaves: a server that then refuses the account, and names another for this install, has carried it out.
/// Without the note nothing is emptied, as a server may also have lost its accounts.
class AccountDeletion {
public:
    static void NoteAsked();
    static bool WasAsked();
    /// The server has turned out to know the account still.
    static void Forget();
    /// Empties the device, and loads the game for a new player.
    static void Complete();
};
