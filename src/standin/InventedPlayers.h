#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

struct ServerUser;
struct StandInRules;

/// Somebody to meet in teams, races and ratings. Nothing of them is saved: what they do at any time follows
/// from the clock and their number alone. Each lives in a time zone of their own, looks in every few hours
/// while awake, and has good days and bad ones.
struct InventedPlayer {
    int Number = 0;
    std::string Uid;
    int FirstLevel = 1;        ///< where they stood when the server was started the first time
    double WinsPerDay = 0;     ///< from a few to forty, over the weeks
    std::int64_t GetsUpAt = 0; ///< seconds after midnight, UTC

    /// A few dozen.
    static std::span<const InventedPlayer> All();
    static const InventedPlayer* Find(std::string_view uid);
    /// So many different ones; the same seed gives the same.
    static std::vector<const InventedPlayer*> Pick(std::size_t count, std::uint64_t seed);

    /// Their own dice: from 0 to below 1, always the same for one topic.
    double Luck(std::uint64_t topic) const;
    /// Levels won between two seconds of the clock. They never lose a win again.
    int WinsBetween(std::int64_t from, std::int64_t to) const;
    bool IsAtPlay(std::int64_t now) const;
    /// The first second from then on in which they play.
    std::int64_t NextAtPlay(std::int64_t from) const;
    /// The same for what a glance at the phone is enough for: as long as they are awake.
    std::int64_t NextAwake(std::int64_t from) const;
    /// When they got up the last time.
    std::int64_t Morning(std::int64_t now) const;
    std::int64_t LastSeen(std::int64_t now) const;
    /// How many are rebuilt by who has come to this level.
    static int PlacesAt(int level, const StandInRules& rules);
    /// What other players see of them at this level.
    ServerUser Card(int level, std::int64_t now, const StandInRules& rules) const;

    /// What they were like in former versions: see StandInServer::FormerPeopleUntil.
    struct Former {
        static int FirstLevel(const InventedPlayer& player);
        static int WinsBetween(const InventedPlayer& player, std::int64_t from, std::int64_t to);
    };
};
