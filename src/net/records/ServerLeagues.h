#pragma once

#include "net/records/ServerEventData.h"

// The events whose players are ranked by their points until the time is up: league, cup and contest.

/// Past the last level the player goes on in a league, with levels drawn from a stack.
struct ServerLeague : ServerEventData {
    std::string Type = "royal";
    std::optional<int> Round;
    std::optional<int> RoundDiff;           ///< the round at which counting began anew
    std::optional<int> NeedResetRoundGroup; ///< the player group in which it is to begin anew
    std::optional<int> LevelId;
    MaybeMap<int, int> Stack; ///< levels not yet drawn, with their weights
    RewardsByPlace Reward;

    int RoundCorrected() const { return Round.value_or(0) - RoundDiff.value_or(0); }
    void AddScores(int difficultyMultiplier);
    /// Draws a level of the weight that the league's rules give the next round.
    void SetNextLevel(bool wasResetedSaved = false);

    RECORD(ServerLeague);
};

struct ServerLeagues : ServerScheduleData<> {
    Maybe<ServerLeague> LeagueData;

    RECORD(ServerLeagues);
};

struct ServerCupEventData : ServerEventData {
    std::optional<bool> WindowShowed;
    RewardsByPlace Reward;

    /// The first win only enters the player.
    void ProgressAdd(int difficultyMultiplier);

    RECORD(ServerCupEventData);
};

struct ServerCups : ServerScheduleData<> {
    Maybe<ServerCupEventData> RoyalCup;

    RECORD(ServerCups);
};

struct ServerContestEventData : ServerEventData {
    RewardsByPlace Rewards;

    RECORD(ServerContestEventData);
};
using ServerWeeklyContestData = ServerContestEventData;

struct ServerContests : ServerScheduleData<> {
    Maybe<ServerWeeklyContestData> Weekly;

    RECORD(ServerContests);
};
