#pragma once

#include "net/records/ServerEventData.h"

struct ServerHungerScheduleSettings {
    std::optional<int> MinReward, MaxReward, ReturnProcent, RandomStep;
    std::optional<std::int64_t> RoundTime;

    RECORD(ServerHungerScheduleSettings);
};

struct ServerHungerScheduleItem : ServerScheduleItem {
    std::optional<int> PlayersCount;
    std::optional<std::int64_t> Pause;
    MaybeList<ItemCount> Reward;
    std::optional<int> NeedScore;
    Maybe<ServerHungerScheduleSettings> Settings;

    RECORD(ServerHungerScheduleItem);
};

/// Numbers about the hot kitchen for the server, such as how many players drop out after a level.
struct HungerEventData {
    std::optional<int> Id, CurrentReward, NeedReward, NeedPlayers, MaxRemovePlayers, RemovePlayersSaved,
        RemovePlayers, ScoresLeftSaved, PlayersCount;
    std::optional<bool> IsLose;

    RECORD(HungerEventData);
    static constexpr bool DropsNulls = true;
};

/// The hot kitchen: players who win `NeedScore` levels in a row share the pot. After a level, the device
/// calculates how many of the others drop out.
struct ServerFireEventData : ServerEventData {
    MaybeList<ItemCount> Reward; ///< the pot, which the winners share
    std::optional<int> InitialPlayersCount, PlayersCount;
    std::optional<std::int64_t> Pause, NextRoundAfterLoseTime, EndRoundTime;
    std::optional<int> NeedScore, CurrentScore;
    std::optional<bool> IsLose, EndFlag, Closed;
    std::optional<int> MinReward, MaxReward, ReturnProcent, RandomStep, CurrentReward;
    std::optional<int> SavedNeedLevel;

    bool Ended() const { return Id.value_or(0) < 0 || EndFlag.value_or(false); }
    // Count a level that was won or lost. Both return nothing if the player has already won or lost the
    // round.
    Maybe<HungerEventData> AddWinScore(int rewardCount);
    Maybe<HungerEventData> SetLose(int rewardCount);

    RECORD(ServerFireEventData);

private:
    bool IsPlaying() const;
    HungerEventData SetParamsOnLevelEnd(int rewardCount);
};

struct ServerHunger : ServerScheduleData<ServerHungerScheduleItem> {
    Maybe<ServerFireEventData> Fire;

    RECORD(ServerHunger);
};
