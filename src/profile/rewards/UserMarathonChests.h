#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "profile/UserAdType.h"

#include <optional>
#include <vector>

struct ServerMarathon;

/// A daily reward, for which the player opens one of three chests. The opened chest always holds
/// `UserReward`. The other two show `OtherRewards`, which the player doesn't get.
class UserMarathonChests : public Counted {
public:
    std::optional<std::vector<ItemCount>> UserReward; ///< empty if there is no reward to take
    std::vector<std::vector<ItemCount>> OtherRewards;
    UserAdType AdType = UserAdType::NONE; ///< where the advert that multiplies the reward is offered
    int Multiplier = 1;

    void Update(const ServerMarathon* record);
    bool HaveTodayReward() const { return UserReward.has_value(); }
    bool RewardsReceived() const { return !HaveTodayReward(); }

    Promise<> GetReward();
    /// Opens the window with the three chests, if there is a reward to take. Not for a new player, and not
    /// during a tutorial.
    Promise<> Check() const;
    static inline ScreenCall<Promise<>()> ShowWindow;
};
