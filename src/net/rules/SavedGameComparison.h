#pragma once

#include <string>

struct BaseApiResponse;
struct ServerUser;

/// Compares two saved games of one player.
struct SavedGameComparison {
    /// True if `one` has levels, rebuilt locations, purchases or items that `other` lacks. Items that were
    /// only spent in `other` count, too.
    static bool HasMore(const ServerUser& one, const ServerUser& other);
    /// True if `one` has levels, rebuilt locations or purchases that `other` lacks. Items aren't compared,
    /// because players spend them.
    static bool IsFurther(const ServerUser& one, const ServerUser& other);
    /// True if `one` has levels or rebuilt locations that `other` lacks. Purchases aren't compared, because
    /// their goods come to any game of the player.
    static bool HasWonMore(const ServerUser& one, const ServerUser& other);
    static bool HasMorePlaces(const ServerUser& one, const ServerUser& other);
    /// True if the player has won, spent or begun to buy anything in `one` after it was a copy of `other`. A
    /// purchase that has only begun counts, because no other saved game knows what the payment is for.
    static bool IsPlayedOn(const BaseApiResponse& one, const BaseApiResponse& other);
    /// The text from which the id of an upload is made. When it changes, the player's other devices load the
    /// saved game again. Name, picture and switches aren't in it, because each device asks for them at its
    /// start.
    static std::string Content(const BaseApiResponse& game);
};
