#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"

class TimeReward;
struct ServerTimeRewards;

/// When the hourly and the daily chest of the present place are full again.
class UserTimeRewards : public Counted {
public:
    void Update(const ServerTimeRewards* record);

    /// Null for a place without chests.
    TimeReward* Current() const;
    std::int64_t GetTimeLeft(const std::string& id) const;
    /// From 0 to 1.
    float GetProgress(const std::string& id) const;
    bool CanGetReward() const;
    Promise<std::vector<ItemCount>> GetReward(std::string id);

private:
    OrderedMap<std::string, std::int64_t> _times;
};
