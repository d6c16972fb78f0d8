/*
 * Runs a tutorial from start to end. Start launches the coroutine Run, whose waits pass through
 * Step and are kept in _waits. Success, failure and an end from outside all lead to Free, which
 * abandons open waits, removes overlay and tab lock, and reports to the controller.
 */
#include "ui/hud/tutorials/AbstractSaveTutor.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/core/TypeName.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/menu/MenuSlider.h"

bool AbstractSaveTutor::WasTutor(std::string_view key) {
    return Game::User->Settings->Get<int>(key) > 0;
}

std::string AbstractSaveTutor::ToString() const {
    return TypeName(typeid(*this));
}

void AbstractSaveTutor::Start(TutorController* controller) {
    LogMessage("Started tutor: " + ToString());
    _tutorController = controller;
    const auto end = [this](bool needSave) {
        // Free may have been called from outside before Run ends, and must not run again then.
        if (!Disposed) Free(needSave);
    };
    Run().Then(this, [end] { end(true); }).Catch(this, [this, end](const Failure& failure) {
        if (failure) LogWarning(ToString() + " was cut short: " + failure.Text());
        end(false);
    });
}

void AbstractSaveTutor::Free(bool needSave) {
    // The callbacks below may drop the last other reference to this tutorial.
    const Keep<AbstractSaveTutor> keep(this);
    // Set before the waits are abandoned, so that a Step called from now on is abandoned at once.
    Disposed = true;
    OnEndCallback();
    // The list is emptied first, so it doesn't change during the loop.
    for (const Promise<>& wait : std::exchange(_waits, {})) wait.Abandon();
    if (_overlay) _overlay->Close();
    UnlockTabs();
    if (needSave) {
        LogMessage("Tutor disposed: " + ToString());
        if (Game::User) Game::User->Settings->Set(KeyToSave, 1);
        Saved = true;
    }
    if (_tutorController) _tutorController->OnTutorEnd(this);
    EndPromise.ResolveOnce();
}

UniversalTutorScreen& AbstractSaveTutor::NewStep() {
    if (_overlay) _overlay->Close();
    _overlay = UniversalTutorScreen::Create();
    return _overlay->Init();
}

Promise<> AbstractSaveTutor::Step(const Promise<>& wait) {
    const Promise<> bound = Promise<>::Pending();
    if (Disposed) {
        bound.Abandon();
        return bound;
    }
    // Run awaits this promise and not the original one, so Free can end the wait without touching
    // a promise that others may use.
    _waits.push_back(bound);
    Follow(wait, bound.Shared());
    return bound;
}

Promise<> AbstractSaveTutor::Pause(float seconds) {
    const LockHold lock = Locker::Hold(ToString());
    co_await Step(Utils::Wait(seconds));
}

Promise<> AbstractSaveTutor::FreeMenu() {
    co_await Step(WindowsController::WhenAtRest());
    // The rejection ends Run, and Start then frees the tutorial without saving it.
    if (!Game::IsInMenu()) throw Rejection();
}

MenuSlider& AbstractSaveTutor::Tabs() {
    return *Game::HUD->Content->MenuPanel;
}

void AbstractSaveTutor::LockTabs() {
    _lockedTabs = &Tabs();
    _lockedTabs->Lock(ToString());
}

void AbstractSaveTutor::UnlockTabs() {
    // Does nothing if this tutorial holds no lock. An Unlock would end the locks of others, too.
    if (const Ref<MenuSlider> tabs = std::exchange(_lockedTabs, nullptr)) tabs->Unlock(ToString());
}
