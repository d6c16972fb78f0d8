#pragma once

#include "core/Game.h"
#include "flow/ThisLoad.h"
#include "gameplay/level/GameStats.h"
#include "net/operations/LevelOperations.h"

class IOfferData;

/// Shows in the menu what follows a level, step by step: flying points, tutorials, windows and the like. At
/// the end `Game::AfterLevelStuffPromise` is resolved, also if a step fails.
class AfterLevelChain : public Counted {
public:
    static constexpr const char* CHECK_AFTER_LEVEL_LOCK = "AfterLevelLock";

    struct Outcome {
        bool isWin = false;
        int levelDifficultyMultiplier = 1;
        bool isBonusLevel = false;
        GameStats::OfferChips collectedChips;
        int levelId = 0;
        bool wasCutOff = false; ///< true if the level was interrupted and is lost
        bool hasCostLife = false;
    };

    static void CheckAfterLevelStack(const GameStats& stats);
    /// Shows what follows a level that was interrupted by a reload, or by the end of the program.
    static void CheckAfterLevelStack(const LevelEndOperation::Request& request, bool hasCostLife);

    explicit AfterLevelChain(Outcome outcome)
        : _outcome(std::move(outcome)) {}

private:
    /// What flies to the icon of an offer or event after a won level, such as points or coins.
    struct Drop {
        Ref<IOfferData> receiver;
        Promise<> landed;
    };

    static void Begin(Outcome outcome);
    Promise<> Run();
    /// Waits for `step`, and then until all windows are closed. Ends the chain by a rejection if another
    /// level has begun meanwhile.
    Promise<> Step(Promise<> step) const;
    Promise<> TellOfCutOff() const;
    void StartDrops();
    void StartPointDrops(int points);
    static Promise<> WaitFor(Drop drop);
    /// Lets the icon of the offer or event react after points or the like have flown to it, such as by
    /// opening a window.
    static Promise<> AfterDrop(const Drop& drop);
    static Promise<> CheckUserProfile();

    const Outcome _outcome;
    const ThisLoad _load;
    const Promise<> _attempt = Game::AfterLevelStuffPromise;
    Drop _collectOffer, _moneyBox, _royalCup, _teamChest, _teamBattle, _race;
};
