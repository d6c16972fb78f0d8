#pragma once

#include "config/items/ItemCount.h"
#include "gameplay/level/GameStats.h"

/// What the player would lose by giving up the running level now. This decides which warnings the player
/// gets.
struct LevelStakes {
    bool IsFree = false; ///< a bonus level or a test level, which costs nothing
    bool IsTutorLevel = false;
    bool AreLivesEternal = false;
    bool HasMouseBonus = false;
    bool HasCollectedForOffer = false;
    bool WouldBeAbleToCollectOfferReward = false;
    bool HasMidnightScores = false;
    bool HasFireHungerScores = false;
    bool HasMouseRaceActive = false;
    /// True if the player would lose boosters that were chosen for this level, and still has moves left.
    bool HasWastedHelpers = false;

    static LevelStakes Now();
    /// True if the player loses a life when this attempt is lost. False in level 1, and while lives are
    /// endless.
    static bool CostsLife(const GameStats& attempt);

    // --- Details for the warnings ---
    /// The chips collected for offers in the running level, multiplied as after a win.
    static GameStats::OfferChips Collected();
    /// The kind of chip that the player's first collect offer asks for. Empty if there is no such offer.
    static std::optional<ChipType> OfferChip();

    struct PotentialReward {
        ChipType TargetChip;
        int CountNeed;
        std::vector<ItemCount> Reward;
    };
    /// The next reward of this offer. Empty unless `collected` more chips would bring it.
    static std::optional<PotentialReward> RewardWith(int offerId, int collected);
    /// Returns the next reward of the first offer in `Collected`. Empty if the collected chips aren't enough
    /// for it.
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
    /// The running mouse race. Empty if there is none, or if the race is already decided for the player.
    static std::optional<Race> MouseRace();
    static std::optional<Score> FireHunger();
};
