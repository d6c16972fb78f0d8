#pragma once

#include "net/records/ServerEventData.h"

/// A race: the first players with `NeedScores` points win prizes.
struct ServerRaceEventData : ServerEventData {
    RewardsByPlace Rewards;
    std::optional<int> NeedScores;

    /// Adds to the player's points, up to `NeedScores`.
    void AddScores(int count);

    RECORD(ServerRaceEventData);
};
using ServerDeliveryRaceData = ServerRaceEventData;

struct ServerMouseRaceData : ServerRaceEventData {
    /// The stage that the mouse bonus had when the level began. Never written as JSON.
    std::optional<int> DropCount;

    RECORD(ServerMouseRaceData);
};

/// A race for levels won in a row. `CooldownEndTime` is the end of the pause after a loss.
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

    /// The race of this type, "midnight" or "picnic"; null if there is none, and for any other type.
    ServerMidnightRaceData* TryGetRaceByType(std::string_view type);

    RECORD(ServerRaces);
};
