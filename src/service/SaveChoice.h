#pragma once

#include "core/UpCall.h"

struct ServerRemoteUser;
struct ServerUser;

/// Decides which saved game goes on when an account is played on several devices: the device's game or the
/// server's. docs/saved-game.md has the rules, and SaveChoice.cpp begins with them.
///
/// Until the player has chosen, this device uploads nothing. A player who keeps the device's game plays on
/// while the server is told. If the program ends or reloads before the server knows, the player is asked
/// again.
class SaveChoice {
public:
    enum class Outcome {
        GoesOn,     ///< the right saved game is in place: no reload is needed
        OfServer,   ///< the program must reload, usually to read the server's game, which goes on
        OfThisGame, ///< the device's game goes on: the player has kept it, or the server has no usable one
    };

    /// True if the server's saved game is an earlier state of the device's game, or has given way to it
    /// before. Whatever only the server's game has was then spent on this device.
    static bool IsForerunner(const ServerUser& servers);
    /// True if a web page goes on with the server's saved game, false if it keeps its own. A page decides by
    /// this where a phone would ask the player.
    static bool IsServersBetter(const ServerUser& servers);
    /// True if the server's game lacks levels or finished tasks that this device had uploaded, because the
    /// player has chosen an older game on another device. The device's game then counts as having more than
    /// the server's, so that the player is asked.
    static bool LacksSentProgress(const ServerUser& servers);
    /// Returns the level, the coins and the upload ids of a saved game.
    static ServerRemoteUser Summary(const ServerUser& game);
    /// True if the player has won something on this device that the server's saved game may lack.
    static bool HasDeviceMore();
    /// True if the load has read the device's saved game: to play another one, the program must reload.
    static bool IsGameRead();
    /// True if the server's saved game can replace the device's without a question and without a reload.
    static bool IsTakenAtOnce() { return !IsGameRead() && !HasDeviceMore(); }

    /// Decides between the device's saved game and the server's, which `other` describes, and asks the player
    /// if that is necessary. A call while an earlier one is still deciding returns the same promise.
    static Promise<Outcome> Settle(const ServerRemoteUser& other);
    /// True while Settle() is deciding, as while the player is being asked. Nothing of this device may be
    /// uploaded then.
    static bool IsOpen();
    /// True if the program is connected, and no other saved game can replace this one any more: neither the
    /// server's, nor that of a sign-in under way, nor an earlier one of this device.
    static bool IsSettled();
    /// Resolved when IsSettled() is true. Abandoned if the program reloads before that.
    static Promise<> WhenSettled();

    /// True if the player can be asked which saved game to keep: no level is running, and no tutorial.
    static inline ScreenCall<bool()> MayAskPlayer;
    /// Asks the player which saved game to keep, and carries out the choice. Resolves to true for the
    /// server's, and to false for the device's.
    static inline ScreenCall<Promise<bool>(const ServerRemoteUser&)> AskPlayer;
};
