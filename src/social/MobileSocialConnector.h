#pragma once

#include "core/UpCall.h"

#include <string>

struct BaseApiResponse;

/// Ties a social account to a game account. It signs in, asks the server which game belongs to the social
/// account, lets the player choose if that isn't the game on this device, and loads the game anew. If any
/// step fails, the player is signed out again and the device stays as it was.
class MobileSocialConnector {
public:
    /// Changes to this network and connects. That may take seconds to start: nothing comes of it when the
    /// player has turned to something else meanwhile.
    static Promise<> SignIn(std::string sn);
    /// With the adapter of this network: see AbstractSocialAdapter::ChangeAdapter. Never rejected.
    static Promise<> Connect(const std::string& needSn);
    static bool IsLoading();
    /// For each load: whoever had signed in when the last one ended on the way would seem to be connected.
    static void LeaveUntied();
    /// The game account stays; only the sign-in goes.
    static Promise<> Disconnect();

    /// The server may know this device's advertising id from an earlier install, and offer that game.
    static void UpdateAdvertProfile(const BaseApiResponse& response);
    /// Asks the player about it, unless a level is being played. Resolved when this game goes on.
    static Promise<> CheckAdvertProfile();
    /// The server has heard of the device. What it doesn't offer by then is the café of this player.
    static void OnDeviceKnown();

    /// Whoever plays now finds this account again by a sign-in, also on another device.
    static bool HasSignIn();
    /// The player may yet go on with the game of a sign-in, or with an earlier one.
    static bool MayChangeGame();

    /// Both are true when the player wants the saved game in place of this one.
    static inline ScreenCall<Promise<bool>(int level, int money)> ChooseSave;
    static inline ScreenCall<Promise<bool>(int level)> AskToLoadProfile;
    /// To be told after the reload.
    static inline ScreenCall<void(const std::string& sn)> TellConnectedOnRestart;
    static inline ScreenCall<void()> TellSignedOutOnRestart;
    /// The question for consent, if it is open, counts as answered with yes.
    static inline ScreenCall<void()> AcceptOpenConsent;
};
