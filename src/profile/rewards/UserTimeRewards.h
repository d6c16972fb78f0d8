#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"

class TimeReward;
struct ServerTimeRewards;

/// The time stamps from which the player can open the hourly and the daily chest of the current location
/// again. No window shows these chests at present.
class UserTimeRewards : public Counted {
public:
    void Update(const ServerTimeRewards* record);

    /// The chests of the current location. Null if it has none.
    TimeReward* Current() const;
    std::int64_t GetTimeLeft(const std::string& id) const;
    /// The part of the chest's waiting time that is over, from 0 to 1.
    float GetProgress(const std::string& id) const;
    bool CanGetReward() const;
    Promise<std::vector<ItemCount>> GetReward(std::string id);

private:
    OrderedMap<std::string, std::int64_t> _times;
};
