#pragma once

#include "core/UpCall.h"
#include "engine/core/Promise.h"
#include "net/IServiceProvider.h"

/// The server has refused the account of this device. The game lies whole on this one, and its player may go
/// on with it under a new account. Nothing changes before they have said so.
class LostAccount {
public:
    enum class Finding {
        None,
        /// The server knows the install by another account: this one was deleted on another device, or is
        /// lost.
        ReplacedByOther,
        /// It refuses the install, too: it knows neither, or lets nobody in for a while.
        Refused,
    };

    static constexpr const char* FormerKeysFile = "former_accounts";

    static void NoteFound(Finding finding);
    static Finding Found();
    /// The next start asks which account this install has now, and the game goes on under that. The old keys
    /// stay in a file. False, with nothing changed, when the disk doesn't take that.
    static bool LeaveBehind();
    /// The player has taken another game since. Nobody is asked whether that is to replace the one of an
    /// account that was left behind.
    static void NoteOtherGame();
    /// Whether the account was left behind on this install. One that the server still refuses may then be
    /// replaced; if it had only let nobody in for a while, the player has the old account again.
    static bool WasLeftBehindOn(const std::string& muid);
    /// By this install. Only OfferFormer asks whether the player wants one of them back.
    static bool WasLeft(const std::string& uid);
    /// In the name of each of them, until one isn't refused: a purchase stays with its account.
    static IServiceProvider::Answer AskAsFormer(Operation question);
    /// For a game that has connected. When the server accepts a refused account again, the player who had to
    /// leave it for a new one is asked once whether to return to it.
    static Promise<> OfferFormer();

    /// Tells the player of a running game what was found. GameEntry does so where the game can't be loaded.
    static inline FlowCall<Promise<>()> TellPlayer;
    static inline FlowCall<Promise<bool>()> AskForFormer;
};
