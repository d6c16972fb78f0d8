#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Promise.h"

#include <string>
#include <vector>

class AbstractSaveTutor;

/// Decides when the menu's tutorials run, and knows those that do. While one is active no window comes by
/// itself and the back key does nothing. Each load of the game has its own.
class TutorController : public Counted {
public:
    TutorController();
    ~TutorController() override;

    /// Runs the tutorials that are due, one after another. Those that wait for the start window aren't waited
    /// for. Rejected once it is disposed.
    Promise<> OnInMenu();
    Promise<> OnGameStart() { return OnInMenu(); }
    /// Presents the booster that a win has unlocked.
    Promise<> OnLevelEnd(bool isWin);

    /// Over when the tutorial is; never, if one of its kind runs already.
    template <class T>
    Promise<> TryRunTutor(bool isTutorNeed = T::IsTutorNeed()) {
        if (_disposed) return Promise<>::Rejected();
        return isTutorNeed && !HasOpenedLoadProgressWindows() ? Run(Make<T>()) : Promise<>::Resolved();
    }

    virtual bool IsAnyTutorActive() const { return !_activeTutors.empty(); }
    /// One is leading the player through its steps, not just waiting for its window.
    bool IsAnyTutorLeading() const;
    AbstractSaveTutor* GetFirstActiveTutor() const;
    AbstractSaveTutor* GetTutorBySaveKey(std::string_view key) const;
    bool IsAlreadyActiveBySaveKey(std::string_view key) const { return GetTutorBySaveKey(key); }
    bool IsAlreadyActiveByName(std::string_view name) const;

    void FreeActiveTutorByName(std::string_view name, bool needSave);
    void FreeActiveTutorByKey(std::string_view key, bool needSave);
    /// All whose key contains it.
    void FreeActiveTutorByKeyMask(std::string_view keyMask, bool needSave);
    void FreeAllTutors() { FreeActiveTutorByKeyMask("", false); }
    /// A level has started from a window that came over one of them, or the player goes on with another saved
    /// game. They come again another time.
    void FreeLeadingTutors();
    /// Those that are cut off come again another time.
    void Dispose();

private:
    friend class AbstractSaveTutor;

    static bool HasOpenedLoadProgressWindows();
    Promise<> Run(Keep<AbstractSaveTutor> tutor);
    Promise<> CheckStartGameWindowTutors();
    /// Its window comes when the level's rewards have landed.
    Promise<> CheckBoostTutor();
    void OnTutorEnd(const AbstractSaveTutor* tutor);

    std::vector<Keep<AbstractSaveTutor>> _activeTutors;
    bool _disposed = false;
};
