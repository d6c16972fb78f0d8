#pragma once

#include "core/UpCall.h"

#include <string>

struct BaseApiResponse;

/// Connects the player's account with a social account. If the social account already belongs to another
/// account of the game, the player is asked whether to load that one. Then the game is reloaded. If the
/// player declines or a step fails, the player is signed out instead.
class MobileSocialConnector {
public:
    /// Switches to the social network `sn`, such as "vk". When the network's adapter has started, connects if
    /// the same screen is still in front.
    static Promise<> SignIn(std::string sn);
    /// Signs the player in to the social network `needSn`, and connects the account. The present adapter must
    /// be for this network. The promise is never rejected.
    static Promise<> Connect(const std::string& needSn);
    static bool IsLoading();
    /// Signs the player out if the last sign-in was interrupted by the end of the program or by a reload.
    /// Called while the game loads.
    static void LeaveUntied();
    /// Signs the player out of the social network, and reloads the game. The device keeps its account.
    static Promise<> Disconnect();

    /// Handles the server's offer of another saved game, if `response` has one. The server finds that game by
    /// the device's advertising id.
    static void UpdateAdvertProfile(const BaseApiResponse& response);
    /// Asks the player whether to load the saved game that the server offers, unless the player has given up
    /// that game's account on this device. Does nothing outside the menu, or if no game is offered.
    static Promise<> CheckAdvertProfile();
    /// Notes that the device's advertising id belongs to the present account, unless the server offers
    /// another saved game. Called when the server has received the device's journal.
    static void OnDeviceKnown();

    /// True if the player can sign in on another device and find this account there.
    static bool HasSignIn();
    /// True if another saved game may still replace the present one, because the player has just signed in,
    /// or because the server offers one.
    static bool MayChangeGame();

    /// Ask the player about another saved game. True if it shall replace the one on this device.
    static inline ScreenCall<Promise<bool>(int level, int money)> ChooseSave;
    static inline ScreenCall<Promise<bool>(int level)> AskToLoadProfile;
    /// Tell the player of the sign-in or the sign-out, in a window that opens when the game has been loaded.
    static inline ScreenCall<void(const std::string& sn)> TellConnectedOnRestart;
    static inline ScreenCall<void()> TellSignedOutOnRestart;
    /// Closes the question for the player's consent, if it is open, as if the player had agreed.
    static inline ScreenCall<void()> AcceptOpenConsent;
};
