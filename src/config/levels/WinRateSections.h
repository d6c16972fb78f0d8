#pragma once

#include "config/StaticCollection.h"

#include <optional>
#include <vector>

struct BaseApiResponse;
struct PlayerTraits;

/// A run of levels, or of a league's rounds, with the number of attempts that players should need for all of
/// them.
class WinRateSectionData : public StaticCollectionItem {
public:
    /// Numbers of attempts for different players. `For` searches `State`, `Pay`, `UPay` and `Ad` in this
    /// order, and returns `Default` if none of them has an entry that fits the player.
    struct Tries {
        int Default = 0;
        OrderedMap<int, int> Pay;  ///< keys: how many payments the player must have made
        OrderedMap<int, int> UPay; ///< keys: how many times the player must have bought more moves
        OrderedMap<int, int> Ad;   ///< keys: how many adverts the player must have watched for more moves
        OrderedMap<std::string, int> State; ///< keys: the player's state, from `StaticUserStates`

        /// The number of attempts for this player. Writes to `logData` which entry it was taken from; that
        /// text begins with `key`.
        int For(const PlayerTraits& player, const char* key, std::string& logData) const;
    };

    /// How many of a section's easy levels (or hard levels) the player has won, and how many attempts at them
    /// were counted.
    struct Way {
        int levels = 0, attempts = 0;
        int addAttempts = 0; ///< attempts that were missing to the minimum of earlier sections
    };

    /// The win rate that the player should have in the next level, and the numbers from which it was
    /// computed.
    struct Target {
        int minTry = 0, maxTry = 0;
        int levelsLeft = 0, attempts = 0;
        int addAttempts = 0; ///< as in `Way`
        float minWinRate = 0, maxWinRate = 0;
        std::string minLog, maxLog;

        float WinRate() const { return (minWinRate + maxWinRate) / 2; }
    };

    Tries MinTry, MaxTry;
    Tries MinTryHard, MaxTryHard; ///< attempts that a player should need for the section's hard levels
    int LevelsCount = 0;
    int HardLevelsCount = 0;
    int AllLevelsCount() const { return LevelsCount + HardLevelsCount; }
    std::optional<int> StartLevel;
    std::optional<int> LeagueRound;
    // Limits for the random number of wins after which a full mouse bonus may make levels harder.
    int MouseBonusMin = 0, MouseBonusMax = 0;
    int PayMouseBonusMin = 0, PayMouseBonusMax = 0;
    // If true, each level's win rate is computed for that level alone, and not for the rest of the section.
    bool NewSectionForPaymentPlayer = false;
    bool NewSectionForFreePlayer = false;

    int GetMinTry(const PlayerTraits& player, bool hard, std::string& logData) const;
    int GetMaxTry(const PlayerTraits& player, bool hard, std::string& logData) const;
    int GetMouseBonusMin(bool isPayer) const { return isPayer ? PayMouseBonusMin : MouseBonusMin; }
    int GetMouseBonusMax(bool isPayer) const { return isPayer ? PayMouseBonusMax : MouseBonusMax; }
    Target GetTarget(const PlayerTraits& player, const Way& way, bool hard) const;

    RECORD(WinRateSectionData);
};

class WinRateSectionsData : public StaticCollection<WinRateSectionData> {
public:
    using StaticCollection::StaticCollection;

    /// The section that this level belongs to; null if the level comes before the first section.
    const WinRateSectionData* GetSectionByLevel(int levelId) const;
    /// The section for this round of a league; null only if there are no sections at all.
    const WinRateSectionData* GetSectionByLeague(int round) const;
    int MaxLeagueRound() const;
    /// The round whose section is used for this round: after the last section, a league starts again with the
    /// first one.
    int WrapLeagueRound(int round) const;
};

/// Limits for a player's win rate, which change with the number of levels won in one session.
class LevelsWinRateSettings : public Counted {
public:
    struct WinRateData {
        int LevelCount = 0;
        float WinRateMin = 0;
        float WinRateMax = 0;

        RECORD(WinRateData);
    };

    int Id = 0;
    int StartLevel = 0;
    int ResetTime = 0; ///< seconds after which the session's count of won levels starts again at 0
    bool IsForPayer = false;
    std::vector<WinRateData> WinRates;

    RECORD(LevelsWinRateSettings);
};

class LevelsWinRateSettingsData : public StaticCollection<LevelsWinRateSettings> {
public:
    using StaticCollection::StaticCollection;

    /// The limits for this player's level, and for whether the player has paid. An entry is valid up to its
    /// `StartLevel`, the highest one also above it. Null if there is no entry for such players.
    const LevelsWinRateSettings* GetCurrentSettings(const BaseApiResponse& data) const;
};
