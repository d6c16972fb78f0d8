#pragma once

#include "config/StaticCollection.h"

#include <optional>
#include <vector>

struct BaseApiResponse;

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

    RECORD(WinRateSectionData);
};

class WinRateSectionsData : public StaticCollection<WinRateSectionData> {
    using StaticCollection::StaticCollection;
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
