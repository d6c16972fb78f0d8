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
        OrderedMap<int, int> Pay;           ///< keys: how many payments the player must have made
        OrderedMap<int, int> UPay;          ///< keys: least value of PlayerTraits::triesBought
        OrderedMap<int, int> Ad;            ///< keys: least value of PlayerTraits::advertsWatched
        OrderedMap<std::string, int> State; ///< keys: the player's state, from `StaticUserStates`

        /// The number of attempts for this player. Writes to `logData` which entry it was taken from; that
        /// text begins with `key`.
        int For(const PlayerTraits& player, const char* key, std::string& logData) const;
    };

    /// How many of a section's easy levels (or hard levels) the player has won, and how many attempts at them
    /// were counted.
    struct Way {
        int levels = 0, attempts = 0;
        int addAttempts = 0; ///< planned attempts that the player didn't need in earlier sections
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
    // After a random number of wins with a full mouse bonus, levels may become harder. These are the limits
    // of that number.
    int MouseBonusMin = 0, MouseBonusMax = 0;
    int PayMouseBonusMin = 0, PayMouseBonusMax = 0;
    // If true, the player should lose the next level as often as the section still allows.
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

    /// The section that this level belongs to; null if there is none.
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

    /// Finds the limits by the player's level, and by whether the player has paid. An entry is valid up to
    /// its `StartLevel`; the entry with the highest `StartLevel` is also valid for all later levels. Null if
    /// no entry fits.
    const LevelsWinRateSettings* GetCurrentSettings(const BaseApiResponse& data) const;
};
