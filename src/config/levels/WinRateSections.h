#pragma once

#include "config/StaticCollection.h"

#include <optional>
#include <vector>

struct BaseApiResponse;
struct PlayerTraits;

/// A run of levels, or of rounds of a league, and how many attempts players should need for all of it.
class WinRateSectionData : public StaticCollectionItem {
public:
    /// The most special entry that fits a player counts.
    struct Tries {
        int Default = 0;
        OrderedMap<int, int> Pay;           ///< by payments
        OrderedMap<int, int> UPay;          ///< by tries that were bought
        OrderedMap<int, int> Ad;            ///< by adverts that were watched for moves
        OrderedMap<std::string, int> State; ///< by the player's state

        /// `logData` tells the server which entry it was; it begins with `key`.
        int For(const PlayerTraits& player, const char* key, std::string& logData) const;
    };

    /// How far a player is with its easy or its hard levels.
    struct Way {
        int levels = 0, attempts = 0;
        int addAttempts = 0; ///< owed from the section before
    };

    /// The share of games that the player should win from here on, and how it came about.
    struct Target {
        int minTry = 0, maxTry = 0;
        int levelsLeft = 0, attempts = 0;
        int addAttempts = 0; ///< owed from the section before
        float minWinRate = 0, maxWinRate = 0;
        std::string minLog, maxLog;

        float WinRate() const { return (minWinRate + maxWinRate) / 2; }
    };

    Tries MinTry, MaxTry;
    Tries MinTryHard, MaxTryHard; ///< for its hard levels
    int LevelsCount = 0;
    int HardLevelsCount = 0;
    int AllLevelsCount() const { return LevelsCount + HardLevelsCount; }
    std::optional<int> StartLevel;
    std::optional<int> LeagueRound;
    // For how many levels a full win bonus stays.
    int MouseBonusMin = 0, MouseBonusMax = 0;
    int PayMouseBonusMin = 0, PayMouseBonusMax = 0;
    // Who is judged level by level.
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

    /// Null below the first section.
    const WinRateSectionData* GetSectionByLevel(int levelId) const;
    /// Null only when there are no sections at all.
    const WinRateSectionData* GetSectionByLeague(int round) const;
    int MaxLeagueRound() const;
    /// Leagues go on for ever: after MaxLeagueRound their sections begin again.
    int WrapLeagueRound(int round) const;
};

/// How the share of won games may move while a player goes on playing.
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
    int ResetTime = 0; ///< seconds after which the count of wins begins anew
    bool IsForPayer = false;
    std::vector<WinRateData> WinRates;

    RECORD(LevelsWinRateSettings);
};

class LevelsWinRateSettingsData : public StaticCollection<LevelsWinRateSettings> {
public:
    using StaticCollection::StaticCollection;

    /// An entry holds up to its StartLevel, the highest one also beyond it. Null if none is for this player.
    const LevelsWinRateSettings* GetCurrentSettings(const BaseApiResponse& data) const;
};
