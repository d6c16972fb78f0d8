/*
 * Leads the player through the café pass: from its icon into the window, then to the first regular
 * reward, the info window behind the progress bar, and the first premium reward. Run awaits these
 * steps in order, and asks Window() anew before the later ones, because the window may have closed
 * during a wait. Taps go through TapThrough, which raises the button's click itself.
 */
#include "ui/hud/tutorials/CafePassTutor.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "events/passes/GlobalPasses.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/events/pass/CafePassInfoWindow.h"
#include "ui/windows/events/pass/PassCafeProgressBar.h"
#include "ui/windows/events/pass/PassCafeWindow.h"

// The initialisers register both answers during static initialisation, but the lambdas look up the
// controller only when they are called. RunTutor uses it unchecked, so IsTutorNeed must have
// answered true before.
static const bool KNOWN[] = {
    UserPassCafe::IsTutorNeed.Answer([] { return Game::TutorController && CafePassTutor::IsTutorNeed(); }),
    UserPassCafe::RunTutor.Answer([] { return Game::TutorController->TryRunTutor<CafePassTutor>(); }),
};

bool CafePassTutor::IsTutorNeed() {
    return GlobalPasses::CurrentCafe() && !WasTutor(KEY);
}

bool CafePassTutor::IsRunning() {
    return Game::TutorController && Game::TutorController->IsAlreadyActiveBySaveKey(KEY);
}

PassCafeWindow* CafePassTutor::Window() {
    auto* window = Game::Windows->GetOpenWindow<PassCafeWindow>();
    // The steps take ViewList()[0] without a check of their own, and rely on this one.
    return window && !window->ViewList().empty() ? window : nullptr;
}

Promise<> CafePassTutor::Run() {
    if (Tabs().CurrentIndex() != MenuSlider::TAB_MAIN) Tabs().SelectTab(MenuSlider::TAB_MAIN, true);
    LockTabs();
    co_await FreeMenu();
    co_await OpenPassScreenStep();
    co_await GetRewardStep();
    if (Window()) co_await ShowInfoStep();
    if (Window()) co_await OpenPremiumStep();
}

Promise<> CafePassTutor::OpenPassScreenStep() {
    co_await Step(Utils::NextFrame(2)); // a new icon needs a layout first
    const OfferIconBase* icon = OffersController::GetOfferIcon(GlobalPasses::CurrentCafe());
    if (!icon) throw Rejection();
    Object* place = icon->Owner();
    co_await TapThrough(NewStep().SetFade(0).Lift(place, false).SetArrow(place), icon->IconButton());
}

Promise<> CafePassTutor::GetRewardStep() {
    // Held while the window opens and scrolls, and released before the step that needs the
    // player's tap.
    LockHold lock = Locker::Hold(ToString());
    co_await Step(Utils::NextFrame(5));
    const Ref<PassCafeWindow> window = Window();
    if (!window) co_return;
    window->CanCloseByBackButton = false;
    co_await Step(window->OpenAnimEndPromise);
    const Ref<PassThresholdView> first = window->ViewList()[0];
    co_await Step(window->ScrollToElement(first->Owner(), SCROLL_DURATION));
    lock.Release();

    // If the reward can't be taken, this step is skipped, but Run still goes on to the info step.
    if (!Window() || !first->Regular->Item().CanTake()) co_return;
    co_await TapThrough(NewRewardStep(*first->Regular, "pass_cafe_tutor_1"), first->Regular->GetButton.Get());
    co_await Pause(2.8f); // meanwhile, the reward flies to its counter
}

Promise<> CafePassTutor::ShowInfoStep() {
    Object* bar = Window()->ProgressBar->Owner();
    co_await TapThrough(
        NewStep().SetFade(0).Lift(bar, false).SetText("pass_cafe_tutor_2", -340).SetArrow(bar),
        Window()->ProgressButton);
    // The click raised by TapThrough opens the info window, which has to be open before it is
    // looked up.
    co_await Step(Utils::NextFrame(5));
    co_await Step(AbstractWindow::WhenClosed(Game::Windows->GetOpenWindow<CafePassInfoWindow>()));
    co_await Pause(1);
}

Promise<> CafePassTutor::OpenPremiumStep() {
    const PassRewardView& gift = *Window()->ViewList()[0]->Premium;
    if (!gift.Item().IsTaked())
        co_await TapThrough(NewRewardStep(gift, "pass_cafe_tutor_3"), gift.HintButton);
}

// The arrow points up from below the cell: for a cell 200 high, it is 150 below the cell's
// position.
UniversalTutorScreen& CafePassTutor::NewRewardStep(const PassRewardView& cell, const char* text) {
    const std::string title = Window()->UserPass()->MarkedTitle();
    return NewStep()
        .SetFade(0)
        .Lift(cell.Owner(), false)
        .SetArrow(cell.Owner(), {0, -cell.Owner()->Size().y * 0.75f}, 0)
        .SetText({64, -480}, {520, 220}, text, {title});
}

// The step is destroyed when it closes, so `step` must not be used after the wait. The button may
// be gone by then, too, in which case no click is raised.
Promise<> CafePassTutor::TapThrough(UniversalTutorScreen& step, Ref<BasicButton> button) {
    co_await Guide(step.CloseOnTap());
    if (button) button->onClick().Raise();
}
