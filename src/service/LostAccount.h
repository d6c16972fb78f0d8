#pragma once

#include "core/UpCall.h"
#include "engine/core/Promise.h"
#include "net/IServiceProvider.h"

/// Offers the player a new account after the server has refused the old one. The device's saved game is kept.
class LostAccount {
public:
    enum class Finding {
        None,
        /// The server names another account for this install.
        ReplacedByOther,
        /// The server refuses the account, perhaps only for a while.
        Refused,
    };

    static constexpr const char* FormerKeysFile = "former_accounts";

    static void NoteFound(Finding finding);
    static Finding Found();
    /// Gives up the refused account, and keeps its saved game and its keys on the device. The next start asks
    /// the server for an account. False, with nothing changed, if the disk refuses the keys.
    static bool LeaveBehind();
    /// Notes that a saved game from the server has replaced the device's, so that the player isn't asked
    /// whether to return to a former account.
    static void NoteOtherGame();
    /// True if an account was left behind while this device had the install id `muid`.
    static bool WasLeftBehindOn(const std::string& muid);
    /// True if this device has left the account `uid` behind.
    static bool WasLeft(const std::string& uid);
    /// Sends a request in the name of each former account in turn, until the server accepts it. The player
    /// may have paid under one of these accounts.
    static IServiceProvider::Answer AskAsFormer(Operation question);
    /// Asks the player once whether to return to a former account, if the server accepts that account again.
    static Promise<> OfferFormer();

    /// Tells the player during the game that the server has refused the account.
    static inline FlowCall<Promise<>()> TellPlayer;
    static inline FlowCall<Promise<bool>()> AskForFormer;
};
