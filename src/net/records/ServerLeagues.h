#pragma once

#include "net/records/ServerEventData.h"

// Records of the league, the cup and the contest.

/// The league that the player has joined. Its levels are drawn at random from `Stack`.
struct ServerLeague : ServerEventData {
    std::string Type = "royal";
    std::optional<int> Round;
    std::optional<int> RoundDiff; ///< subtracted from `Round`, so that the rounds can begin anew
    /// The player's new group of configuration files, with which the rounds begin anew.
    std::optional<int> NeedResetRoundGroup;
    std::optional<int> LevelId;
    MaybeMap<int, int> Stack; ///< levels left to choose from, with their weights
    RewardsByPlace Reward;

    int RoundCorrected() const { return Round.value_or(0) - RoundDiff.value_or(0); }
    void AddScores(int difficultyMultiplier);
    /// Chooses a random level for the next round. The level has the weight that the league's rules list for
    /// that round.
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

    /// Adds the points for a won level. If the room doesn't list the player yet, adds the player with 0
    /// points instead.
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
