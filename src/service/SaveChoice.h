#pragma once

#include "core/UpCall.h"

struct ServerRemoteUser;
struct ServerUser;

/// An account may be played on several devices, and the server keeps one game. SaveChoice decides which goes
/// on, the device's game or the server's: docs/saved-game.md has the rule, and SaveChoice.cpp begins with
/// it.
///
/// Until the player has chosen, this device uploads nothing. A player who keeps the device's game plays on
/// while the server is told. If the game ends or loads anew before the server knows, the player is asked
/// again.
class SaveChoice {
public:
    enum class Outcome {
        GoesOn,     ///< the game needs no other load: it has the right progress
        OfServer,   ///< the device has the server's progress now, and must load it
        OfThisGame, ///< the player has kept the device's, and the server knows
    };

    /// This device's game has grown from the server's. What that has more of was spent since.
    static bool IsForerunner(const ServerUser& servers);
    /// Where a device would ask the player, a browser's page asks nobody: the server's game goes on if this
    /// is true, and else the page's.
    static bool IsServersBetter(const ServerUser& servers);
    /// It lacks levels or places that this device had sent: on another device the player has chosen an older
    /// game. From here on, this device has more than the server.
    static bool LacksSentProgress(const ServerUser& servers);
    /// What the player is told of a game.
    static ServerRemoteUser Summary(const ServerUser& game);
    /// The device has won something that the server's game may lack.
    static bool HasDeviceMore();
    /// The load has read the device's game, and another would need a new load.
    static bool IsGameRead();
    /// Nothing of this device would be lost, and nobody would notice.
    static bool IsTakenAtOnce() { return !IsGameRead() && !HasDeviceMore(); }

    /// The server has told of its game. Whoever asks while another waits gets the same
    /// answer.
    static Promise<Outcome> Settle(const ServerRemoteUser& other);
    /// The player is being asked. Nothing of this device may be uploaded.
    static bool IsOpen();
    /// The game is connected, and no other may take its place: none that the server has, none of a sign-in
    /// under way, and no earlier one of this device.
    static bool IsSettled();
    /// Abandoned when the game loads anew before.
    static Promise<> WhenSettled();

    /// The player is asked only while nothing else holds them.
    static inline ScreenCall<bool()> MayAskPlayer;
    /// True for the server's progress, false for the device's.
    static inline ScreenCall<Promise<bool>(const ServerRemoteUser&)> AskPlayer;
};
