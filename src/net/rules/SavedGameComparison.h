#pragma once

#include <string>

struct BaseApiResponse;
struct ServerUser;

/// Compares two saved games of one player.
struct SavedGameComparison {
    /// True if `one` has levels, rebuilt parts of the café, purchases or items that `other` lacks. Items that
    /// were only spent in `other` count, too.
    static bool HasMore(const ServerUser& one, const ServerUser& other);
    /// True if `one` has levels, rebuilt parts of the café or purchases that `other` lacks. Items aren't
    /// compared, because players spend them.
    static bool IsFurther(const ServerUser& one, const ServerUser& other);
    /// True if `one` has levels or rebuilt parts of the café that `other` lacks.
    static bool HasWonMore(const ServerUser& one, const ServerUser& other);
    static bool HasMorePlaces(const ServerUser& one, const ServerUser& other);
    /// True if the two games differ in their level data, items or purchases.
    static bool IsPlayedOn(const BaseApiResponse& one, const BaseApiResponse& other);
    /// The text from which the id of an upload is made. What it lacks, such as the player's name, doesn't
    /// count as a change.
    static std::string Content(const BaseApiResponse& game);
};
