#pragma once

#include "core/UpCall.h"
#include "engine/core/Promise.h"
#include "net/IServiceProvider.h"

/// Helps a player whose account the server has refused. The saved game is still on this device, and the
/// player may go on with it under a new account. Nothing changes before the player has agreed.
class LostAccount {
public:
    enum class Finding {
        None,
        /// The server names another account for this install: the old one was deleted on another device, or
        /// the server has lost it.
        ReplacedByOther,
        /// The server refuses the install as well as the account: it knows neither, or it refuses everybody
        /// for a while.
        Refused,
    };

    static constexpr const char* FormerKeysFile = "former_accounts";

    static void NoteFound(Finding finding);
    static Finding Found();
    /// Gives up the refused account, and keeps its saved game. The next start asks the server for the
    /// install's new account. The old keys are kept in a file. False, with nothing changed, if the disk
    /// refuses that file.
    static bool LeaveBehind();
    /// Notes that the player has taken another saved game, and so won't be asked whether to return to a
    /// former account.
    static void NoteOtherGame();
    /// True if an account was left behind on the install `muid`. If the server refuses that install, too, the
    /// device then registers as a new install.
    static bool WasLeftBehindOn(const std::string& muid);
    /// True if this install has left the account `uid` behind. Only OfferFormer() asks the player whether to
    /// return to it.
    static bool WasLeft(const std::string& uid);
    /// Sends a request in the name of each former account, until the server accepts one. This finds the
    /// account that a purchase belongs to.
    static IServiceProvider::Answer AskAsFormer(Operation question);
    /// Asks the player once whether to return to a former account, if the server accepts that account again.
    /// Called when the game has connected.
    static Promise<> OfferFormer();

    /// Tells the player during the game that the server has refused the account. If the game can't be loaded
    /// at all, GameEntry tells the player.
    static inline FlowCall<Promise<>()> TellPlayer;
    static inline FlowCall<Promise<bool>()> AskForFormer;
};
