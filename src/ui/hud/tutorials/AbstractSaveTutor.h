#pragma once

#include "engine/core/Promise.h"
#include "ui/hud/tutorials/UniversalTutorScreen.h"

class MenuSlider;
class TutorController;

/// A tutorial of the menu, which each player gets once. A kind has a static IsTutorNeed, a line in
/// TutorController's schedule, and its steps in Run:
///
///     co_await Guide(NewStep().SetFade(0).SetText("quest_tutor_1", 100).PointAt(button));
///     co_await Step(window->OpenAnimEndPromise);
///
/// When Run ends, the key is saved; when Run fails or is cut off, it isn't. Either way the overlay goes, and
/// the tab bar and the input locks that Run holds are released. For that, Run may wait only through Guide,
/// Step and Pause.
class AbstractSaveTutor : public Counted {
public:
    explicit AbstractSaveTutor(std::string keyToSave)
        : KeyToSave(std::move(keyToSave)) {}
    static bool WasTutor(std::string_view key);

    /// In the player's settings.
    const std::string KeyToSave;
    const Promise<> EndPromise = Promise<>::Pending();
    Callback<> OnEndCallback;
    bool Disposed = false;
    bool Saved = false;

    /// The name of its class, which is also that of its locks.
    std::string ToString() const;
    /// The player does as they like until something opens.
    virtual bool IsWaiting() const { return false; }
    void Start(TutorController* controller);
    virtual void Free(bool needSave);

protected:
    virtual Promise<> Run() = 0;

    /// An overlay that takes all touches, in place of the former step's.
    UniversalTutorScreen& NewStep();
    /// Until the player has done what it asks for.
    Promise<> Guide(const UniversalTutorScreen& step) { return Step(step.ClosePromise); }
    /// The same wait, but when the tutorial ends before, the coroutine that awaits this ends too.
    Promise<> Step(const Promise<>& wait);
    /// With input locked.
    Promise<> Pause(float seconds);
    /// Until the last window has closed. If a level starts from it, the tutorial is cut off.
    Promise<> FreeMenu();

    static MenuSlider& Tabs();
    /// Until UnlockTabs or the end. Select a tab before, not after.
    void LockTabs();
    void UnlockTabs();

private:
    Ref<TutorController> _tutorController;
    Ref<UniversalTutorScreen> _overlay;
    Ref<MenuSlider> _lockedTabs;
    std::vector<Promise<>> _waits;
};
