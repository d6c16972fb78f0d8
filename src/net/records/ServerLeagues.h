#pragma once

#include "net/records/ServerEventData.h"

// Records of the events that rank players by their points until the time is up: league, cup and contest.

/// The league that the player has joined. Its levels are drawn at random from `Stack`.
struct ServerLeague : ServerEventData {
    std::string Type = "royal";
    std::optional<int> Round;
    std::optional<int> RoundDiff;           ///< the round from which the rounds are counted anew
    std::optional<int> NeedResetRoundGroup; ///< the group of players in which rounds must be counted anew
    std::optional<int> LevelId;
    MaybeMap<int, int> Stack; ///< levels not yet drawn, with their weights
    RewardsByPlace Reward;

    int RoundCorrected() const { return Round.value_or(0) - RoundDiff.value_or(0); }
    void AddScores(int difficultyMultiplier);
    /// Draws the next level, with the weight that the league's rules have for the next round.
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
