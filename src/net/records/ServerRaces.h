#pragma once

#include "net/records/ServerEventData.h"

/// Who has so many points first?
struct ServerRaceEventData : ServerEventData {
    RewardsByPlace Rewards;
    std::optional<int> NeedScores;

    /// Up to the finish line.
    void AddScores(int count);

    RECORD(ServerRaceEventData);
};
using ServerDeliveryRaceData = ServerRaceEventData;

struct ServerMouseRaceData : ServerRaceEventData {
    std::optional<int> DropCount; ///< never written

    RECORD(ServerMouseRaceData);
};

/// A race in stages, with a pause after each.
struct ServerMidnightRaceData : ServerRaceEventData {
    std::optional<std::int64_t> Cooldown; ///< seconds
    std::optional<int> PlayersNeed;
    RewardsByPlace AllStagesReward;
    std::optional<std::int64_t> CooldownEndTime;
    std::optional<bool> NeedShowEnd, NeedReinit;

    bool IsLose() const { return CooldownEndTime && GameTime::Now() < *CooldownEndTime; }
    void ClearProgress();
    void SetCooldown();
    void SetCooldownClearProgress();

    RECORD(ServerMidnightRaceData);

private:
    void StartPause();
};

struct ServerRaces : ServerScheduleData<> {
    Maybe<ServerDeliveryRaceData> Delivery, Tip;
    Maybe<ServerMidnightRaceData> Midnight, Picnic;
    Maybe<ServerMouseRaceData> Mouse;

    /// Of the races in stages; null for others.
    ServerMidnightRaceData* TryGetRaceByType(std::string_view type);

    RECORD(ServerRaces);
};
