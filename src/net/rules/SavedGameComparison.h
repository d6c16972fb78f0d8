#pragma once

#include <string>

struct BaseApiResponse;
struct ServerUser;

/// Compares two saved games of one player.
struct SavedGameComparison {
    /// Has the one won anything that the other lacks? What was merely spent is no loss.
    static bool HasMore(const ServerUser& one, const ServerUser& other);
    /// The same, but only of levels, places and purchases, which no player can spend.
    static bool IsFurther(const ServerUser& one, const ServerUser& other);
    /// The same, but only of levels and places: what was paid for comes to any game of the player.
    static bool HasWonMore(const ServerUser& one, const ServerUser& other);
    static bool HasMorePlaces(const ServerUser& one, const ServerUser& other);
    /// Has the player played, won or spent anything in the one since it was like the other? Whoever has begun
    /// to buy something has played: only their game knows what the payment is for.
    static bool IsPlayedOn(const BaseApiResponse& one, const BaseApiResponse& other);
    /// What an upload's id is made of. When this changes, the player's other devices fetch the game anew.
    /// Name, picture and settings aren't part of it: each device hears of them at its start.
    static std::string Content(const BaseApiResponse& game);
};
