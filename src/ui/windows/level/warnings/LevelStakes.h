#pragma once

#include "config/items/ItemCount.h"
#include "gameplay/level/GameStats.h"

/// What the player stands to lose with the running level, at one moment. It is all that the warnings read of
/// offers and events; whatever isn't there is not at stake.
struct LevelStakes {
    bool IsFree = false; ///< a bonus level, or one that is only tried
    bool IsTutorLevel = false;
    bool AreLivesEternal = false;
    bool HasMouseBonus = false;
    bool HasCollectedForOffer = false;
    bool WouldBeAbleToCollectOfferReward = false;
    bool HasMidnightScores = false;
    bool HasFireHungerScores = false;
    bool HasMouseRaceActive = false;
    /// The player has taken helpers along, and gives up while there are moves left.
    bool HasWastedHelpers = false;

    static LevelStakes Now();
    /// The first level never does.
    static bool CostsLife(const GameStats& attempt);

    // --- The particulars ---
    /// As a win would count them: hard levels bring a multiple.
    static GameStats::OfferChips Collected();
    /// The kind that the player's first collect offer asks for.
    static std::optional<ChipType> OfferChip();

    struct PotentialReward {
        ChipType TargetChip;
        int CountNeed;
        std::vector<ItemCount> Reward;
    };
    /// The reward that this offer gives if the player collects so many more chips; none if they are too few.
    static std::optional<PotentialReward> RewardWith(int offerId, int collected);
    /// That of the first offer that this level collects for.
    static std::optional<PotentialReward> GetFirstPotentialReward();

    struct Score {
        int Now = 0, Need = 0;
    };
    struct Race {
        std::string Type;
        Score Scores;
        int DropCount = 0;
        std::string DropIconPath;
    };
    static std::optional<Race> CurrentRace();
    /// While the player runs in one and hasn't finished.
    static std::optional<Race> MouseRace();
    static std::optional<Score> FireHunger();
};
