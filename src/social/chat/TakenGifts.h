#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// Saves notes about the team's gifts in the player's profile, so that the player gets no gift twice.
class TakenGifts {
public:
    /// True if there is a note about this gift.
    static bool Has(const std::string& gift) { return Count(gift).has_value(); }
    /// The number that was noted for this gift. No value if nothing was noted.
    static std::optional<int> Count(const std::string& gift);
    /// Notes a number for the gift, such as the count of credited items. The note is kept for at least a week
    /// after `endTime`.
    static void Note(const std::string& gift, int count, std::int64_t endTime);
};
