#pragma once

class ServerItems;
struct ServerLocations;
struct ServerUser;

/// Compares two saved games of one player.
struct SavedGames {
    /// Has the one won anything that the other lacks? What was merely spent is no loss.
    static bool HasMore(const ServerUser& one, const ServerUser& other);
    /// The same, but only of levels, places and purchases, which no player can spend.
    static bool IsFurther(const ServerUser& one, const ServerUser& other);
    /// The same, but only of levels and places: what was paid for comes to any game of the player.
    static bool HasWonMore(const ServerUser& one, const ServerUser& other);
    static bool HasMorePlaces(const ServerUser& one, const ServerUser& other);
    /// Has the one been played on since it was like the other? What came for merely looking at it doesn't
    /// count.
    static bool IsPlayedOn(const ServerUser& one, const ServerUser& other);
    /// A present for coming back, or for joining a team, has been added to `before`. Any other game of the
    /// player gets one as well.
    static void NotePresent(ServerUser& user, const ServerItems& before);
};
