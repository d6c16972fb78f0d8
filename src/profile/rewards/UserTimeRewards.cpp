/*
 * Keeps a time stamp for each chest id and works out waiting time and progress from it on demand.
 * The stamps come from the server's records, also right after a chest was opened.
 */
#include "profile/rewards/UserTimeRewards.h"

#include "config/StaticData.h"
#include "config/events/TimeReward.h"
#include "foundation/GameTime.h"
#include "net/operations/TaskOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"

void UserTimeRewards::Update(const ServerTimeRewards* record) {
    if (!record) return;
    // Chests that the record doesn't mention keep their stamps.
    for (const auto& [id, time] : record->Times) _times[id] = time;
}

TimeReward* UserTimeRewards::Current() const {
    const UserLocation* location = Game::User->Locations->Current;
    const TimeRewards* table = Game::Static->TimeRewards.Get();
    return location && table ? table->GetByLocation(location->Id()) : nullptr;
}

std::int64_t UserTimeRewards::GetTimeLeft(const std::string& id) const {
    return GameTime::Until(_times.Get(id));
}

float UserTimeRewards::GetProgress(const std::string& id) const {
    const TimeRewardChest* chest = Current() ? Current()->GetById(id) : nullptr;
    // A waiting time below 1 is refused because the next line divides by it.
    if (!chest || chest->Time < 1) return 0;
    // With a waiting time of 3600 and 900 left, this gives 1 - 0.25 = 0.75. The lower bound
    // matters if more time is left than the chest's whole waiting time.
    return std::max(0.0f, 1 - static_cast<float>(GetTimeLeft(id)) / static_cast<float>(chest->Time));
}

bool UserTimeRewards::CanGetReward() const {
    return GetTimeLeft(TimeReward::DAILY) == 0 || GetTimeLeft(TimeReward::HOURLY) == 0;
}

// The id is passed by value because the coroutine may run on after the caller's string is gone.
Promise<std::vector<ItemCount>> UserTimeRewards::GetReward(std::string id) {
    const auto answer = co_await SendAndApply(TimeRewardGetChestOperation(id));
    if (answer->User) Update(answer->User->TimeRewards.Get());
    co_return answer->GetDrop();
}
