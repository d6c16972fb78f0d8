#pragma once

#include "config/StaticCollection.h"
#include "config/levels/LevelDifficulty.h"

#include <optional>

class Item;
struct PlayerTraits;

/// Settings of a level, such as its difficulty and the lowest win rate that players should have.
class LevelProb : public StaticCollectionItem {
public:
    /// The lowest win rates for different players, in percent. `GetMinWinRate` uses the first of these that
    /// fits a player: `State`, `Pay` (for payers), `UPay`, `Ad`, `Default`.
    struct MinWinRates {
        int Default = 0;
        int Pay = 0;
        OrderedMap<int, int> UPay;          ///< keys: least value of PlayerTraits::triesBought
        OrderedMap<int, int> Ad;            ///< keys: least value of PlayerTraits::advertsWatched
        OrderedMap<std::string, int> State; ///< keys: the player's state, from `StaticUserStates`
    };

    /// A league's rules say which weight its next level must have. Without a weight, leagues don't use the
    /// level.
    std::optional<int> LeagueWeight;
    LevelDifficulty Difficulty = LevelDifficulty::Normal;
    bool Hard = false;
    bool Bonus = false;
    bool IsTutor = false;
    bool AdvertMoney = false; ///< after a win, the player may watch an advert to get more coins
    std::optional<int> AdvertBoostId;
    bool ShowRateUs = false;
    bool UseMBComplication = false; ///< the level may be made harder for a player with a full mouse bonus
    MinWinRates MinWinRate;
    MinWinRates MinWinRate2; ///< replaces `MinWinRate` after many wins in a row

    /// The booster that the player may get before the level by watching an advert; null if there is none.
    Item* AdvertBoost() const;
    /// The lowest win rate that this player should have, from 0 to 1. Writes to `logData` which entry it was
    /// taken from, for the report to the server.
    float GetMinWinRate(const PlayerTraits& player, std::string& logData) const;

    RECORD(LevelProb);
};

/// The settings of all levels, by level number. A level without an entry has medium difficulty.
class LevelProbs : public StaticCollection<LevelProb> {
    using StaticCollection::StaticCollection;
};
