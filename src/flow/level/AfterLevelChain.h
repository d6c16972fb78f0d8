#pragma once

#include "core/Game.h"
#include "flow/ThisLoad.h"
#include "gameplay/level/GameStats.h"
#include "net/operations/LevelOperations.h"

class IOfferData;

/// What follows a level in the menu: its points fly to the offers and events that collect them, then the
/// windows and lessons that have waited come one after another. Game::AfterLevelStuffPromise is resolved at
/// the end, also when a step fails.
class AfterLevelChain : public Counted {
public:
    static constexpr const char* CHECK_AFTER_LEVEL_LOCK = "AfterLevelLock";

    struct Outcome {
        bool isWin = false;
        int levelDifficultyMultiplier = 1;
        bool isBonusLevel = false;
        GameStats::OfferChips collectedChips;
        int levelId = 0;
        bool wasCutOff = false; ///< by the end of the last run, and lost by it
        bool hasCostLife = false;
    };

    static void CheckAfterLevelStack(const GameStats& stats);
    /// For the level that the last run could not show the end of.
    static void CheckAfterLevelStack(const LevelEndOperation::Request& request, bool hasCostLife);

    explicit AfterLevelChain(Outcome outcome)
        : _outcome(std::move(outcome)) {}

private:
    /// Points on their way to an icon.
    struct Drop {
        Ref<IOfferData> receiver;
        Promise<> landed;
    };

    static void Begin(Outcome outcome);
    Promise<> Run();
    /// What follows it comes to an idle player: over no window, and over no other level that has begun.
    Promise<> Step(Promise<> step) const;
    Promise<> TellOfCutOff() const;
    void StartDrops();
    void StartPointDrops(int points);
    static Promise<> WaitFor(Drop drop);
    /// Its receiver shows what they have brought.
    static Promise<> AfterDrop(const Drop& drop);
    static Promise<> CheckUserProfile();

    const Outcome _outcome;
    const ThisLoad _load;
    const Promise<> _attempt = Game::AfterLevelStuffPromise;
    Drop _collectOffer, _moneyBox, _royalCup, _teamChest, _teamBattle, _race;
};
