#pragma once

#include "engine/core/Promise.h"
#include "ui/hud/tutorials/UniversalTutorScreen.h"

class MenuSlider;
class TutorController;

/// The base of the menu's tutorials. A subclass has a static IsTutorNeed, a call in TutorController, and its
/// steps in Run:
///
///     co_await Guide(NewStep().SetFade(0).SetText("quest_tutor_1", 100).PointAt(button));
///     co_await Step(window->OpenAnimEndPromise);
///
/// When Run ends, the tutorial is saved as seen, and doesn't run again. A tutorial that fails isn't saved.
/// Run must only wait by Guide, Step, Pause and FreeMenu, because these waits end with the tutorial.
class AbstractSaveTutor : public Counted {
public:
    explicit AbstractSaveTutor(std::string keyToSave)
        : KeyToSave(std::move(keyToSave)) {}
    static bool WasTutor(std::string_view key);

    /// The key in the player's settings under which the tutorial is saved as seen.
    const std::string KeyToSave;
    const Promise<> EndPromise = Promise<>::Pending();
    Callback<> OnEndCallback;
    bool Disposed = false;
    bool Saved = false;

    /// Name of the tutorial's class. The tutorial's input locks have the same name.
    std::string ToString() const;
    /// True as long as the tutorial only waits for the player to open a window.
    virtual bool IsWaiting() const { return false; }
    void Start(TutorController* controller);
    virtual void Free(bool needSave);

protected:
    virtual Promise<> Run() = 0;

    /// Closes the overlay of the step before, and creates that of the next step.
    UniversalTutorScreen& NewStep();
    /// Resolved when the step has closed.
    Promise<> Guide(const UniversalTutorScreen& step) { return Step(step.ClosePromise); }
    /// Waits for any promise. If the tutorial is ended before, the coroutine that awaits this ends, too.
    Promise<> Step(const Promise<>& wait);
    /// Waits for this time with the input locked.
    Promise<> Pause(float seconds);
    /// Waits until all windows are closed. Ends the tutorial if the player has left the menu by then.
    Promise<> FreeMenu();

    static MenuSlider& Tabs();
    /// Locks the menu's tabs until UnlockTabs or the end of the tutorial. SelectTab does nothing meanwhile.
    void LockTabs();
    void UnlockTabs();

private:
    Ref<TutorController> _tutorController;
    Ref<UniversalTutorScreen> _overlay;
    Ref<MenuSlider> _lockedTabs;
    std::vector<Promise<>> _waits;
};
