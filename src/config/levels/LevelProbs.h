#pragma once

#include "config/StaticCollection.h"
#include "config/levels/LevelDifficulty.h"

#include <optional>

class Item;
struct PlayerTraits;

/// What is known of a level beside its board: how hard it counts, what is offered around it, and the least
/// share of games that players should win.
class LevelProb : public StaticCollectionItem {
public:
    /// Percents: the most special entry that fits a player counts.
    struct MinWinRates {
        int Default = 0;
        int Pay = 0;
        OrderedMap<int, int> UPay;          ///< by tries that were bought
        OrderedMap<int, int> Ad;            ///< by adverts that were watched for moves
        OrderedMap<std::string, int> State; ///< by the player's state
    };

    std::optional<int> LeagueWeight; ///< for leagues, which choose levels by it
    LevelDifficulty Difficulty = LevelDifficulty::Normal;
    bool Hard = false;
    bool Bonus = false;
    bool IsTutor = false;
    bool AdvertMoney = false; ///< an advert doubles the money
    std::optional<int> AdvertBoostId;
    bool ShowRateUs = false;
    bool UseMBComplication = false; ///< a full win bonus may make the level harder
    MinWinRates MinWinRate;
    MinWinRates MinWinRate2; ///< after many wins in a row

    /// Offered for an advert before the level.
    Item* AdvertBoost() const;
    /// As a share. `logData` tells the server which entry it was.
    float GetMinWinRate(const PlayerTraits& player, std::string& logData) const;

    RECORD(LevelProb);
};

/// By level. One without an entry is an ordinary easy level.
class LevelProbs : public StaticCollection<LevelProb> {
    using StaticCollection::StaticCollection;
};
