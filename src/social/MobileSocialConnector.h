#pragma once

#include "core/UpCall.h"

#include <string>

struct BaseApiResponse;

/// Connects the player's account with a social account. Signs the player in, and asks the server which
/// account of the game belongs to the social account. If it isn't the one on this device, the player chooses
/// between their saved games. Then the game is loaded anew. If a step fails, the player is signed out again.
class MobileSocialConnector {
public:
    /// Switches to the social network `sn`, such as "vk", and connects. The network's sign-in may need some
    /// seconds to start. If the player has left the window by then, the game doesn't connect.
    static Promise<> SignIn(std::string sn);
    /// Signs in and connects the account, through the present adapter, which must be that of the network
    /// `needSn`. The promise is never rejected.
    static Promise<> Connect(const std::string& needSn);
    static bool IsLoading();
    /// Signs the player out if the last sign-in was interrupted by the end of the program or by a reload.
    /// Called at each loading of the game.
    static void LeaveUntied();
    /// Signs the player out of the social network, and reloads the game. The device keeps its account.
    static Promise<> Disconnect();

    /// Notes the saved game that a server's answer offers, and asks the player about it. The server finds
    /// that game by the device's advertising id.
    static void UpdateAdvertProfile(const BaseApiResponse& response);
    /// Asks the player whether to load the saved game that the server offers, and loads it if the player
    /// agrees. Does nothing outside the menu, or if no game is offered.
    static Promise<> CheckAdvertProfile();
    /// Notes that the device's advertising id belongs to the present account, unless the server offers
    /// another saved game. Called when the server has received the device's journal.
    static void OnDeviceKnown();

    /// True if the player can sign in on another device and find this account there.
    static bool HasSignIn();
    /// True if another saved game may still replace the present one: that of a sign-in which isn't finished,
    /// or one that the server offers.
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
