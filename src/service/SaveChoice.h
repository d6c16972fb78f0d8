#pragma once

#include "core/UpCall.h"

class ServerItems;
struct ServerRemoteUser;
struct ServerUser;

/// An account may be played on several devices, and the server keeps the game of the last one. SaveChoice
/// decides which goes on, the device's game or the server's:
///
/// - If nothing was won on the device since it last sent its game or got the server's, the server's game goes
///   on without a question. But if that game has less, the player has refused the device's on another device:
///   then the player is asked, as this may be the only copy.
/// - If the server's game was only looked at on another device, a device that has won something goes on with
///   its own.
/// - If each game has something that the other lacks, the player chooses before the next level. Until then
///   this device uploads nothing. A player who keeps the device's game plays on while the server is told. If
///   the game ends or loads anew before the server knows, the player is asked again.
/// - A page asks nothing: there the higher level goes on, and gets what was paid for in the other game.
class SaveChoice {
public:
    enum class Outcome {
        GoesOn,     ///< the game needs no other load: it has the right progress
        OfServer,   ///< the device has the server's progress now, and must load it
        OfThisGame, ///< the player has kept the device's, and the server knows
    };

    /// Has the one won anything that the other lacks? What was merely spent is no loss.
    static bool HasMore(const ServerUser& one, const ServerUser& other);
    /// The same, but only of levels, places and purchases, which no player can spend.
    static bool IsFurther(const ServerUser& one, const ServerUser& other);
    /// Has the one been played on since it was like the other? What came for merely looking at it doesn't
    /// count.
    static bool IsPlayedOn(const ServerUser& one, const ServerUser& other);
    /// A present for coming back, or for joining a team, has been added to `before`. Any other game of the
    /// player gets one as well.
    static void NotePresent(ServerUser& user, const ServerItems& before);
    /// For the game that goes to the server.
    static void MarkAsPlayedHere(ServerUser& sent);
    /// It is an earlier state of the game that goes on here, also if that has come from another device. What
    /// it has more of was spent since.
    static bool IsForerunner(const ServerUser& servers);
    /// For the load of a page, which asks nobody. The server's game is no forerunner of this device's.
    static bool WasPlayedElsewhere(const ServerUser& servers);
    /// One that was goes on here, unless this device has won something that counts for more.
    static bool IsServersBetter(const ServerUser& servers);
    /// It lacks some of what this device had told it, and isn't taken unasked from here on.
    static bool WasRefusedFor(const ServerUser& servers);
    /// What the player is told of a game.
    static ServerRemoteUser Summary(const ServerUser& game);
    /// The device has won something that the server's game may lack.
    static bool HasDeviceMore();
    /// The load has read the device's game, and another would need a new load.
    static bool IsGameRead();
    /// Nothing of this device would be lost, and nobody would notice.
    static bool IsTakenAtOnce() { return !IsGameRead() && !HasDeviceMore(); }

    /// The server holds a game that was played on elsewhere. Whoever asks while another waits gets the same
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
