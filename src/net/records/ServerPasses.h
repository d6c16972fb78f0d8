#pragma once

#include "config/events/StaticBattlePass.h"
#include "net/records/ServerEventData.h"

struct ServerPassData : ServerEventData {
    std::optional<std::int64_t> EndTime;
    MaybeMap<int, bool> CollectedRewardsRegular, CollectedRewardsPremium; ///< by step
    /// The steps as they were at the start. Nobody changes them, so copies share them.
    Keep<StaticBattlePassData> SavedThresholdsData;
    std::optional<bool> IsPremium;
    std::optional<int> TotalCount;
    std::optional<bool> IsEnded;

    bool Ended() const { return Id.value_or(0) < 0 || IsEnded.value_or(false); }

    RECORD(ServerPassData);
};
using ServerPassCafeData = ServerPassData;

struct ServerPasses : ServerScheduleData<> {
    Maybe<ServerPassCafeData> Cafe;

    RECORD(ServerPasses);
};
