#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

struct ServerUser;
struct StandInRules;

/// An invented player, whom real players meet in teams, races and rankings. An invented player's level and
/// times of play aren't saved, but calculated.
struct InventedPlayer {
    int Number = 0;
    std::string Uid;
    int FirstLevel = 1;        ///< the player's level when a new server starts for the first time
    double WinsPerDay = 0;     ///< levels won per day of an event, on average: 4 to 40
    std::int64_t GetsUpAt = 0; ///< the time at which the player's day begins, in seconds after midnight UTC

    /// All invented players, a few dozen.
    static std::span<const InventedPlayer> All();
    static const InventedPlayer* Find(std::string_view uid);
    /// Picks `count` different players. The same seed always gives the same players.
    static std::vector<const InventedPlayer*> Pick(std::size_t count, std::uint64_t seed);

    /// A pseudo-random number from 0 to below 1. For the same topic, this player always gets the same number.
    double Luck(std::uint64_t topic) const;
    /// Counts the levels that this player wins between two times of an event.
    int WinsBetween(std::int64_t from, std::int64_t to) const;
    bool IsAtPlay(std::int64_t now) const;
    /// The first moment at or after `from` at which this player plays.
    std::int64_t NextAtPlay(std::int64_t from) const;
    /// Returns `from` if this player is awake then. Otherwise, returns the time of the next morning at which
    /// the player first looks at the phone.
    std::int64_t NextAwake(std::int64_t from) const;
    /// The last time at which this player got up.
    std::int64_t Morning(std::int64_t now) const;
    std::int64_t LastSeen(std::int64_t now) const;
    /// The number of café locations that an invented player has rebuilt at this level.
    static int PlacesAt(int level, const StandInRules& rules);
    /// The data that other players see of this player at the given level.
    ServerUser Card(int level, std::int64_t now, const StandInRules& rules) const;

    /// The former rules for levels and wins. They count for the time before StandInServer::FormerPeopleUntil.
    struct Former {
        static int FirstLevel(const InventedPlayer& player);
        static int WinsBetween(const InventedPlayer& player, std::int64_t from, std::int64_t to);
    };
};
