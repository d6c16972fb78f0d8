#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Promise.h"

#include <string>
#include <vector>

class AbstractSaveTutor;

/// Starts the menu's tutorials, and keeps a list of those that run. Each loading of the game creates a new
/// controller.
class TutorController : public Counted {
public:
    TutorController();
    ~TutorController() override;

    /// Runs the menu's tutorials that are due, one after another. Resolved after the last one, but maybe
    /// never if one of them was running already. Tutorials of a level's start window aren't waited for.
    Promise<> OnInMenu();
    Promise<> OnGameStart() { return OnInMenu(); }
    /// After a won level, opens the window of the booster that the player's new level unlocks, if there is
    /// one.
    Promise<> OnLevelEnd(bool isWin);

    /// Starts a tutorial of class T if it is due. Resolved when the tutorial ends, but maybe never if such a
    /// tutorial was running already.
    template <class T>
    Promise<> TryRunTutor(bool isTutorNeed = T::IsTutorNeed()) {
        if (_disposed) return Promise<>::Rejected();
        return isTutorNeed && !HasOpenedLoadProgressWindows() ? Run(Make<T>()) : Promise<>::Resolved();
    }

    virtual bool IsAnyTutorActive() const { return !_activeTutors.empty(); }
    /// True if a tutorial is leading the player through its steps. Tutorials that still wait for their window
    /// don't count.
    bool IsAnyTutorLeading() const;
    AbstractSaveTutor* GetFirstActiveTutor() const;
    AbstractSaveTutor* GetTutorBySaveKey(std::string_view key) const;
    bool IsAlreadyActiveBySaveKey(std::string_view key) const { return GetTutorBySaveKey(key); }
    bool IsAlreadyActiveByName(std::string_view name) const;

    void FreeActiveTutorByName(std::string_view name, bool needSave);
    void FreeActiveTutorByKey(std::string_view key, bool needSave);
    /// Ends all running tutorials whose key contains `keyMask`. With `needSave` they are saved as seen.
    void FreeActiveTutorByKeyMask(std::string_view keyMask, bool needSave);
    void FreeAllTutors() { FreeActiveTutorByKeyMask("", false); }
    /// Ends the tutorials that are leading the player, without saving them as seen, so that they can run
    /// again.
    void FreeLeadingTutors();
    /// Ends all tutorials, and lets no other start.
    void Dispose();

private:
    friend class AbstractSaveTutor;

    static bool HasOpenedLoadProgressWindows();
    Promise<> Run(Keep<AbstractSaveTutor> tutor);
    Promise<> CheckStartGameWindowTutors();
    /// Opens the window of a newly unlocked booster when the level's rewards have landed.
    Promise<> CheckBoostTutor();
    void OnTutorEnd(const AbstractSaveTutor* tutor);

    std::vector<Keep<AbstractSaveTutor>> _activeTutors;
    bool _disposed = false;
};
