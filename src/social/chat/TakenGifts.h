#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// What the player has taken of the team's gifts. The chat is sent again and again, and the server hears of a
/// taken gift only later, so this is kept where the gifts themselves go: in the saved profile.
class TakenGifts {
public:
    /// For a gift that is taken whole.
    static bool Has(const std::string& gift) { return Count(gift).has_value(); }
    /// Of one that comes in parts; none when nothing was noted.
    static std::optional<int> Count(const std::string& gift);
    /// The note is dropped some days after the gift has run out.
    static void Note(const std::string& gift, int count, std::int64_t endTime);
};
