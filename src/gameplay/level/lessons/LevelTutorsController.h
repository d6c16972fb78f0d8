#pragma once

#include "config/progress/LocationTutorData.h"
#include "core/UpCall.h"
#include "engine/core/Promise.h"

class Item;
class PlayfieldView;

/// The lesson with which some levels open: its steps one after the other, and between them the waits for the
/// board to come to rest or to look as the lesson wants it. The panels take no touches meanwhile, except
/// while the player plays freely.
class LevelTutorsController : public Counted {
public:
    explicit LevelTutorsController(PlayfieldView* playfield);

    /// The player has been through the lesson of this level.
    static inline ModelCall<bool(int levelId)> WasWatched;
    /// The level's lesson begins with this booster, and gives one for free.
    static bool IsTutorForItem(int levelId, const Item* boost);

    /// Resolved when the lesson is over, in whatever way; at once on a level without one.
    Promise<> Run();
    bool IsRuning() const { return _isRunning; }
    /// How the present step wants the screen of a booster.
    std::vector<TutorBoostScreenSettings> GetBoostData() const;
    /// For the reports of moves. The end of the lesson is told once, then it is 0 again.
    int CurrentTutorStepToLog();
    /// The level is gone.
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
    Promise<> _action; ///< the next one of the player
    bool _isRunning = false;
    bool _wasEndLogged = false;
};
