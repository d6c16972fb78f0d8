#pragma once

#include "config/events/StaticBattlePass.h"
#include "net/records/ServerEventData.h"

struct ServerPassData : ServerEventData {
    std::optional<std::int64_t> EndTime;
    /// By step: true if the reward was taken.
    MaybeMap<int, bool> CollectedRewardsRegular, CollectedRewardsPremium;
    /// The steps as the configuration had them when the player joined the pass. The object is never changed,
    /// so copies of this record share it.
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
