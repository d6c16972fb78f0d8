#pragma once

#include "config/items/ItemCount.h"

#include <optional>

struct BaseApiResponse;

/// Notes what one request in the team's chat has brought this player: the reward for giving something, or the
/// gifts that the player has asked for. Credited items and the note about them are saved in one write.
///
/// If a server's answer is lost, the device credits the missing items later, when the team's record shows the
/// gifts.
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
    /// True if the reward was noted as `reward`. False if nothing was noted.
    bool Is(Reward reward) const;
    /// Applies the server's answer to the player's gift. A reward that was already paid isn't paid again.
    void ApplyReward(BaseApiResponse& answer) const;
    /// Pays the reward if it is still due. The caller must know that the server has the player's gift.
    void PayReward(const std::vector<ItemCount>& reward) const;

    // --- Who has asked collects ---

    /// Returns how many gifts of this request were credited. The first call for a request notes and returns
    /// `collected`, the number of gifts that the team's record marks as collected.
    int BeginCollecting(int collected) const;
    /// Applies the server's answer to the collecting of gifts. `bringsThem` is true if the server sends gifts
    /// of this kind in that answer. `credited` is the result of `BeginCollecting`.
    void ApplyGifts(BaseApiResponse& answer, int credited, bool bringsThem) const;
    /// Credits those of the `collected` gifts that weren't credited yet. Returns their number. Credits
    /// nothing before the first call of `BeginCollecting` for this request.
    int PayGifts(int collected, int itemId, bool isShown) const;

private:
    const std::string _rewardKey, _giftsKey;
    const std::int64_t _endTime;
};
