#pragma once

#include "config/items/ItemCount.h"

#include <optional>

struct BaseApiResponse;

/// Notes which items one request in the team's chat has brought this player: the reward for giving something,
/// or the gifts that the player has asked for.
///
/// A server's answer may be lost, or arrive twice. So the device saves what it has credited, by `TakenGifts`,
/// in one write with the items. If the team's record shows more than was noted, the device credits the
/// difference.
class RequestCredits {
public:
    RequestCredits(const std::string& asker, int requestId, std::int64_t startTime, std::int64_t endTime);

    // --- Who gives is rewarded ---

    /// The state of the reward for an item that the player has given. Saved profiles contain these numbers.
    enum class Reward {
        Due = 0,     ///< the server hasn't answered the gift yet, or its answer was lost
        Settled = 1, ///< the reward was paid, or the server has refused the gift
    };
    void Note(Reward reward) const;
    /// Applies the server's answer to the gift, which contains the reward. A reward that was already paid
    /// isn't paid again.
    void ApplyReward(BaseApiResponse& answer) const;
    /// Pays the reward if it is still due. Called when a record shows that the server has the player's gift.
    void PayReward(const std::vector<ItemCount>& reward) const;

    // --- Who has asked collects ---

    /// Returns how many gifts were credited for this request. If nothing was noted yet, notes and returns
    /// `collected`, the number of gifts that the record marks as collected.
    int BeginCollecting(int collected) const;
    /// Applies the server's answer to the collecting, which contains the gifts if `bringsThem` is true.
    /// `credited` is the result of `BeginCollecting`.
    void ApplyGifts(BaseApiResponse& answer, int credited, bool bringsThem) const;
    /// Credits the gifts that the record marks as collected, but that weren't credited yet. Returns their
    /// number. Credits nothing before the first call of `BeginCollecting` for this request.
    int PayGifts(int collected, int itemId, bool isShown) const;

private:
    bool Is(Reward reward) const;

    const std::string _rewardKey, _giftsKey;
    const std::int64_t _endTime;
};
