#pragma once

#include "config/progress/LocationTutorData.h"
#include "core/UpCall.h"
#include "engine/core/Promise.h"

class Item;
class PlayfieldView;

/// Runs the lesson with which some levels begin.
class LevelTutorsController : public Counted {
public:
    explicit LevelTutorsController(PlayfieldView* playfield);

    /// True if the player has already won this tutorial level in the league.
    static inline ModelCall<bool(int levelId)> WasWatched;
    /// True if the lesson of this level begins with this booster.
    static bool IsTutorForItem(int levelId, const Item* boost);

    /// Runs the lesson, if there is one to show. Resolved when the lesson is over, even if it has failed.
    Promise<> Run();
    bool IsRuning() const { return _isRunning; }
    /// The settings of the present step for the screen on which the player aims a booster.
    std::vector<TutorBoostScreenSettings> GetBoostData() const;
    /// The number of the present step, counted from 0, for the report of a move. After the last step, the
    /// first report gets the number of all steps, and later ones get 0.
    int CurrentTutorStepToLog();
    /// Ends the lesson, because the level is being destroyed.
    void Dispose();

private:
    bool IsWanted() const;
    Promise<> RunSteps();
    Promise<> RunStep(const LocationTutorData& step);
    Promise<> WaitForRest();
    Promise<> WaitForChipState(const NeedWaitChipChecker& checker);
    bool HasChip(ChipType type, const NeedWaitChipChecker::ChipTest& test) const;
    void Stop();

    Ref<PlayfieldView> _playfield;
    std::vector<LocationTutorData> _steps;
    std::size_t _index = 0;
    Promise<> _action; ///< resolved after the player's next move
    bool _isRunning = false;
    bool _wasEndLogged = false;
};
