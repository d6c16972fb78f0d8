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

/// How the players of one round were thinned out; the server is told with the level's end.
struct HungerEventData {
    std::optional<int> Id, CurrentReward, NeedReward, NeedPlayers, MaxRemovePlayers, RemovePlayersSaved,
        RemovePlayers, ScoresLeftSaved, PlayersCount;
    std::optional<bool> IsLose;

    RECORD(HungerEventData);
    static constexpr bool DropsNulls = true;
};

/// Win so many levels in a row and share the pot with those who are left. The other players are a number
/// only: it shrinks so that the player's share comes close to what their levels have paid.
struct ServerFireEventData : ServerEventData {
    MaybeList<ItemCount> Reward; ///< the first entry is the pot
    std::optional<int> InitialPlayersCount, PlayersCount;
    std::optional<std::int64_t> Pause, NextRoundAfterLoseTime, EndRoundTime;
    std::optional<int> NeedScore, CurrentScore;
    std::optional<bool> IsLose, EndFlag, Closed;
    std::optional<int> MinReward, MaxReward, ReturnProcent, RandomStep, CurrentReward;
    std::optional<int> SavedNeedLevel;

    bool Ended() const { return Id.value_or(0) < 0 || EndFlag.value_or(false); }
    // Both give nothing for a player who is out, or through.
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
