#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Maybe.h"

#include <optional>
#include <string>

enum class LevelCurveDifficulty : std::int32_t;

// The smaller records that a ServerUser contains.

/// Who the player is, and the statistics that others see.
struct ServerUserInfo {
    std::string Uid;
    std::optional<bool> Register; ///< the player was created during the present load
    std::optional<int> AvatarId, AvatarFrameId;
    std::optional<std::string> FirstName, LastName;
    std::string InAppPrefix;
    std::optional<int> Group;
    std::optional<std::int64_t> LastWasOnline, GoldenNameTime, UserRegistrationDate;

    std::optional<int> level_end_try_1, locations_end;
    std::optional<int> cmmnt_items_request_add_21, cmmnt_items_request_get_21, cmmnt_items_request_add_81;
    std::optional<int> cllsuse_2, cllsuse_3;
    std::optional<int> league_all_score, league_max_score, league_place_1, league_score;

    RECORD(ServerUserInfo);
    static constexpr bool DropsNulls = true;
};

/// How often and how much the player has paid with real money.
struct ServerUserBank {
    std::optional<int> BuyWeight, BuyWeightSum, PayCount;
    std::optional<std::int64_t> LevelLastPay;

    bool IsPayer() const { return BuyWeight.value_or(0) > 0; }
    // If the record has only `BuyWeight`, these functions derive the other two values from it.
    int FixedPayCount() const { return PayCount.value_or(0) > 0 ? *PayCount : IsPayer(); }
    int FixedBuyWeightSum() const { return std::max(BuyWeightSum.value_or(0), BuyWeight.value_or(0)); }

    RECORD(ServerUserBank);
};

/// The player's state in the table of states (StaticUserStates). How hard levels are depends on it.
struct ServerUserState {
    std::string State;
    std::optional<int> LevelDifficultyServer;
    std::optional<int> LevelDifficulty; ///< the difficulty that the device uses
    std::optional<float> IqWinRateKoef;

    LevelCurveDifficulty LevelDifficultyEnum() const {
        return LevelCurveDifficulty{LevelDifficulty.value_or(0)};
    }
    float EffectiveIqWinRateKoef() const { return IqWinRateKoef.value_or(0) > 0 ? *IqWinRateKoef : 1; }

    // Convert the difficulty from and to the server's numbers: 1 easy, 2 medium, 3 hard.
    static LevelCurveDifficulty ServerDifficultyToLocal(int difficulty);
    static int LocalDifficultyToServer(LevelCurveDifficulty difficulty);

    RECORD(ServerUserState);
};

/// The mouse bonus: bombs on the next board, for a player who has won one or more levels in a row.
struct ServerWinBonus {
    int Progress = 0;
    int TimeToLive = 0; ///< wins left until levels may get harder; counted only while the bonus is full

    bool IsMax() const;
    bool IsEmpty() const { return Progress < 1; }
    void ResetBonus() { Progress = TimeToLive = 0; }
    void Add() { Progress += !IsMax(); }
    void SetTimeToLive(int nextTimeToLive) { TimeToLive = std::max(0, nextTimeToLive); }
    void TimeToLiveTick() { SetTimeToLive(TimeToLive - 1); }

    RECORD(ServerWinBonus);
};

/// A present for a player who comes back after a long pause.
struct ServerReturnReward {
    using List = std::vector<ServerReturnReward>;

    std::int64_t TimeWhen = 0;
    MaybeList<ItemCount> Rewards;

    /// Reads a list of presents from JSON. Returns nothing if the text has another form.
    static MaybeList<ServerReturnReward> Deserialize(std::string_view json);
    /// The latest of the presents whose time has come; null if there is none.
    static const ServerReturnReward* GetReward(const List& rewards);
    static bool CanGetReward(const List& rewards) { return GetReward(rewards); }
    static std::string DebugTimes(const List& rewards);

    RECORD(ServerReturnReward);
    static constexpr bool DropsNulls = true;
};

struct ServerTimeRewards {
    MaybeMap<std::string, std::int64_t> Times;

    std::int64_t GetTime(const std::string& id) const { return Times.Get(id); }
    void SetTime(const std::string& id, std::int64_t time) { Times[id] = time; }

    RECORD(ServerTimeRewards);
};

struct ServerLocation {
    MaybeList<int> FinishedQuests;
    std::optional<bool> IsFinished;

    RECORD(ServerLocation);
};

struct ServerLocations {
    std::optional<int> Current;
    MaybeMap<int, ServerLocation> Locations;

    ServerLocation& GetLocation(int id) { return Locations[id]; }
    /// Copies one location's progress from the saved game into this record, which is part of an answer.
    void InfoLocation(ServerLocations& profile, int id) { Locations[id] = profile.GetLocation(id); }

    RECORD(ServerLocations);
};

/// The daily chests, of which the player opens one. The prize is the same whichever the player chooses.
struct ServerMarathon {
    MaybeList<ItemCount> UserReward;
    MaybeList<std::vector<ItemCount>> OtherRewards;
    std::optional<int> AdType; ///< the advert point whose advert multiplies the prize
    std::optional<int> Multiplier;
    std::int64_t LastReceiveTime = 0;

    RECORD(ServerMarathon);
};

struct ServerUserCardCollections {
    MaybeMap<int, bool> OppenedCollections; ///< by the album's id: true if its reward was taken

    RECORD(ServerUserCardCollections);
    static constexpr bool DropsNulls = true;
};

struct ServerLeaguesInfo {
    int LeagueScores = 0;

    RECORD(ServerLeaguesInfo);
};

struct ServerNewEvent {
    std::string Version;

    RECORD(ServerNewEvent);
};
