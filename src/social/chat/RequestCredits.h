#pragma once

#include "config/items/ItemCount.h"

#include <optional>

struct BaseApiResponse;

/// What one request for items has brought this player: a reward for having given, or gifts for having asked.
///
/// An answer may be lost, or come twice. So the device notes with the TakenGifts what it has credited, in one
/// write with the goods. When the team's record shows more than is noted, the device credits the difference.
class RequestCredits {
public:
    RequestCredits(const std::string& asker, int requestId, std::int64_t startTime, std::int64_t endTime);

    // --- Who gives is rewarded ---

    /// Saved profiles have these numbers, and none for who hasn't given anything.
    enum class Reward {
        Due = 0,     ///< the gift is on its way, or its answer was lost
        Settled = 1, ///< paid, or refused with the gift
    };
    void Note(Reward reward) const;
    /// With the answer to the gift.
    void ApplyReward(BaseApiResponse& answer) const;
    /// Where the gift was seen and the reward is still due.
    void PayReward(const std::vector<ItemCount>& reward) const;

    // --- Who has asked collects ---

    /// Gives how many gifts are credited; before the first time, those that are marked as collected by then.
    int BeginCollecting(int collected) const;
    /// With the answer, which may bring the gifts itself. `credited` is what BeginCollecting gave.
    void ApplyGifts(BaseApiResponse& answer, int credited, bool bringsThem) const;
    /// What isn't credited yet of those that are marked as collected; gives how many that were.
    int PayGifts(int collected, int itemId, bool isShown) const;

private:
    bool Is(Reward reward) const;

    const std::string _rewardKey, _giftsKey;
    const std::int64_t _endTime;
};
