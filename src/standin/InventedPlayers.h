#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

struct ServerUser;
struct StandInRules;

/// Somebody to meet in teams, races and ratings. Nothing of them is saved: all they do is worked out from the
/// clock and their number, so it is the same whenever and however often it is asked.
struct InventedPlayer {
    int Number = 0;
    std::string Uid;
    int FirstLevel = 1;    ///< where they stood when the server was started the first time
    double WinsPerDay = 0; ///< from a few to forty

    /// A few dozen.
    static std::span<const InventedPlayer> All();
    static const InventedPlayer* Find(std::string_view uid);
    /// So many different ones; the same seed gives the same.
    static std::vector<const InventedPlayer*> Pick(std::size_t count, std::uint64_t seed);

    /// Their own dice: from 0 to below 1, always the same for one topic.
    double Luck(std::uint64_t topic) const;
    /// Levels won between two seconds of the clock. They play in sittings, and never lose a win again.
    int WinsBetween(std::int64_t from, std::int64_t to) const;
    std::int64_t LastSeen(std::int64_t now) const;
    /// What other players see of them at this level.
    ServerUser Card(int level, std::int64_t now, const StandInRules& rules) const;
};
