#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// Notes which gifts of the team the player has taken. The server sends the whole chat again and again, and
/// hears of a taken gift only later. So the notes are in the saved profile, to which the gifts' items are
/// added.
class TakenGifts {
public:
    /// True if the player has taken this gift.
    static bool Has(const std::string& gift) { return Count(gift).has_value(); }
    /// The number that was noted for a gift of several parts. Empty if nothing was noted.
    static std::optional<int> Count(const std::string& gift);
    /// Notes a number for the gift. The note is kept for at least a week after `endTime`, when the gift runs
    /// out.
    static void Note(const std::string& gift, int count, std::int64_t endTime);
};
