#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "profile/UserAdType.h"

#include <optional>
#include <vector>

struct ServerMarathon;

/// The daily choice of three chests. Whichever the player picks holds UserReward; the others show decoys.
class UserMarathonChests : public Counted {
public:
    std::optional<std::vector<ItemCount>> UserReward; ///< none once it is taken
    std::vector<std::vector<ItemCount>> OtherRewards;
    UserAdType AdType = UserAdType::NONE; ///< multiplies it
    int Multiplier = 1;

    void Update(const ServerMarathon* record);
    bool HaveTodayReward() const { return UserReward.has_value(); }
    bool RewardsReceived() const { return !HaveTodayReward(); }

    Promise<> GetReward();
    /// At the start: shows the chests if they are due, but not to a new player nor during a lesson.
    Promise<> Check() const;
    static inline ScreenCall<Promise<>()> ShowWindow;
};
