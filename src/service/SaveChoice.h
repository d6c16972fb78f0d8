#pragma once

#include "core/UpCall.h"

struct ServerRemoteUser;
struct ServerUser;

/// Decides which saved game goes on when an account is played on several devices: the device's game or the
/// server's. docs/saved-game.md has the rules.
///
/// Until the player has chosen, this device uploads neither its saved game nor its journal.
class SaveChoice {
public:
    enum class Outcome {
        GoesOn,     ///< no reload is needed: the device goes on with the saved game that it has now
        OfServer,   ///< the program must reload, usually to go on with the server's game
        OfThisGame, ///< the program must reload, and goes on with the device's game
    };

    /// True if the server's saved game is an earlier state of the device's game, or has given way to it
    /// before. The device's game then goes on.
    static bool IsForerunner(const ServerUser& servers);
    /// True if a web page should go on with the server's saved game, and not with its own.
    static bool IsServersBetter(const ServerUser& servers);
    /// Usually true if the server's game lacks levels or finished tasks that this device had uploaded. The
    /// device's game then counts as having more than the server's, so that the player is asked.
    static bool LacksSentProgress(const ServerUser& servers);
    /// Returns the level, the coins and the upload ids of a saved game.
    static ServerRemoteUser Summary(const ServerUser& game);
    /// True if the player has gained something on this device that the server's saved game may lack.
    static bool HasDeviceMore();
    /// True if the load has read the device's saved game.
    static bool IsGameRead();
    /// True if the load hasn't read the device's saved game yet, and HasDeviceMore() is false. The server's
    /// game can then replace the device's without a reload.
    static bool IsTakenAtOnce() { return !IsGameRead() && !HasDeviceMore(); }

    /// Decides between the device's saved game and the server's, which `other` describes, and asks the player
    /// if that is necessary. A call while an earlier one is still deciding returns the same promise.
    static Promise<Outcome> Settle(const ServerRemoteUser& other);
    /// True while Settle() is deciding. The device then uploads neither its saved game nor its journal.
    static bool IsOpen();
    /// True if the program has connected to the server, and isn't waiting to learn whether another saved game
    /// replaces this one.
    static bool IsSettled();
    /// Resolved when IsSettled() is true. May stay pending for ever if the program reloads before that.
    static Promise<> WhenSettled();

    /// True if the player can be asked now which saved game to keep. False while the player plays a level.
    static inline ScreenCall<bool()> MayAskPlayer;
    /// Asks the player which saved game to keep, and carries out the choice. Resolves to true if the server's
    /// game goes on.
    static inline ScreenCall<Promise<bool>(const ServerRemoteUser&)> AskPlayer;
};
