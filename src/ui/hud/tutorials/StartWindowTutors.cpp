/*
 * Runs tutorials that begin when the player opens a level's start window. The shared Run waits for
 * that window, lets it finish opening under a lock, and passes it to the subclass's Highlight,
 * which shows the actual step. Until the window is found, IsWaiting returns true. The subscription
 * to the current screen ends in Run or, if the tutorial is freed earlier, in Free.
 */
#include "ui/hud/tutorials/StartWindowTutors.h"

#include "config/Settings.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "profile/UserData.h"
#include "profile/UserWinBonusData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/boosts/LevelBoostButton.h"
#include "ui/windows/level/panels/ColorableObject.h"
#include "ui/windows/level/start/StartLevelWindow.h"

StartLevelWindow* StartWindowTutor::CurrentWindow() {
    auto* window = dynamic_cast<StartLevelWindow*>(Game::Windows->CurrentScreen.Get().Get());
    // A window that is already closing counts as none, so the wait goes on until the next one
    // opens.
    return window && !window->IsClosing() ? window : nullptr;
}

Promise<> StartWindowTutor::Run() {
    const Promise<> opened = Promise<>::Pending();
    _waitForWindowSubscribe =
        Game::Windows->CurrentScreen.Subscribe(this, [opened](const Ref<AbstractWindow>&) {
            // The current screen can change several times before Run resumes and ends the
            // subscription, hence ResolveOnce.
            if (CurrentWindow()) opened.ResolveOnce();
        });
    co_await Step(opened);
    _waitForWindowSubscribe.End();
    _isWaiting = false;

    const Ref<StartLevelWindow> window = CurrentWindow();
    {
        const LockHold lock = Locker::Hold(ToString());
        co_await Step(window->OpenAnimEndPromise);
    }
    // The window may have been closed during its opening animation, so it is tested again.
    if (window && !window->IsClosing()) co_await Highlight(window);
}

void StartWindowTutor::Free(bool needSave) {
    _waitForWindowSubscribe.End();
    AbstractSaveTutor::Free(needSave);
}

int ChoosePowerUpTutor::FirstLevel() {
    // Stays at this maximum if no booster has an item, and then IsTutorNeed is false at any real
    // level. With boosters for the levels 8, 6 and 12, the result is 6.
    int first = std::numeric_limits<int>::max();
    for (const ItemCount& boost : Game::Settings->LevelBoosts)
        if (boost.Item()) first = std::min(first, boost.Item()->NeedLevel);
    return first;
}

bool ChoosePowerUpTutor::IsTutorNeed() {
    return Game::User && !WasTutor(KEY) && Game::User->Level() >= FirstLevel();
}

Promise<> ChoosePowerUpTutor::Highlight(StartLevelWindow* window) {
    // The start window of a bonus level offers no boosters. The tutorial then fails, so that it runs again
    // later.
    if (!window->BoostPanel->Owner()->Active()) return Promise<>::Rejected();
    UniversalTutorScreen& step = NewStep();
    // The boosters stay usable during the step, and choosing one also closes it.
    for (const auto& button : window->BoostPanel->BoosterButtons())
        step.Lift(button->Owner()).CloseOn(button->onClick());
    const Object* play = window->BtnPlay->Owner();
    // The text box lies over the "Play" button and is 24 higher. For a button 120 high this gives
    // 144, which is below the 200 from which SetText shows the cook.
    step.SetFade(0)
        .SetText(step.PlaceOf(play), {window->Frame->Owner()->Size().x, play->Size().y + 24}, "quest_tutor_2")
        .SetMask(window->BoostPanel->Owner(), 20)
        .CloseOnTap()
        .CloseWith(window);
    // Not awaited, so the pause runs while the step is already shown.
    Pause(WAIT_TIME); // locks the input, so that a tap meant for "Play" doesn't close the step unread
    return Guide(step);
}

bool MouseBonusTutor::IsTutorNeed() {
    return Game::User && !WasTutor(KEY) && Game::User->MouseBonus->IsAvailable();
}

Promise<> MouseBonusTutor::Highlight(StartLevelWindow* window) {
    // The start window of a bonus level has no mouse bonus. The tutorial then fails, so that it runs again
    // later.
    if (!window->MouseBonusPanel->Active()) return Promise<>::Rejected();
    // The panel is lifted just to be seen. A tap on the overlay does nothing here: the step ends
    // with the info button or with the window.
    return Guide(NewStep()
                     .SetFade(0)
                     .Lift(window->MouseBonusPanel, false)
                     .SetMask(window->MouseBonusPanel, 10)
                     .PointAt(window->BtnInfo)
                     .CloseWith(window));
}
