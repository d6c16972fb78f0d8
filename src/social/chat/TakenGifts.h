#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// Notes in the saved profile which gifts of the team the player has taken. The server hears of a taken gift
/// only later, and may offer it again until then.
class TakenGifts {
public:
    /// True if a number was noted for this gift.
    static bool Has(const std::string& gift) { return Count(gift).has_value(); }
    /// The number that was noted for this gift. No value if nothing was noted.
    static std::optional<int> Count(const std::string& gift);
    /// Notes a number for the gift. The note is kept for at least a week after `endTime`, when the gift runs
    /// out.
    static void Note(const std::string& gift, int count, std::int64_t endTime);
};
