/*
 * Keeps a queue of panels for the next steps of the ladder, of which the front one is unlocked. A
 * tap on it passes the step to the offer, as a purchase or as a free drop. When `ShowTakenStep` is
 * asked for, `HidePanelAndUpdate` removes the front panel, moves the others up, fills the free
 * place and unlocks the new front.
 */
#include "ui/windows/offers/ladder/LadderOfferWindow.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "net/GameNetwork.h"
#include "offers/store/AbstractStorePurchases.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/windows/bank/PurchaseButton.h"
#include "ui/windows/offers/ladder/LadderOfferItemPanel.h"

COMPONENT_FIELDS(LadderOfferWindow, FIELD(_desc), FIELD(_stepTemplate), FIELD(_stepDistance));

namespace {
constexpr float PANEL_DISSAPEARING_TIME = 0.3f, PANEL_APEARANCE_TIME = 0.25f, CONTENT_MOVING_TIME = 0.4f;

// The array's values aren't read. Initialising it is what registers the two answers.
const bool KNOWN[] = {
    UserOfferLadder::ShowWindow.Answer([](UserOfferLadder* offer) { LadderOfferWindow::Of(offer); }),
    UserOfferLadder::ShowTakenStep.Answer([](const std::vector<ItemCount>& items) {
        auto* window = Game::Windows->GetOpenWindow<LadderOfferWindow>();
        // Without an open ladder window there is nothing to animate, and the answer is empty
        // instead of a promise.
        return window ? std::optional(window->HidePanelAndUpdate(items)) : std::nullopt;
    }),
};
} // namespace

Promise<> LadderOfferWindow::Of(Keep<UserOfferLadder> offer) {
    co_await AbstractStorePurchases::Current()->ShowLoaderAndWaitForInitAndRefresh();
    auto* window = Game::Windows->ScreenChange<LadderOfferWindow>(OtherWindows::Close,
                                                                  [&](auto* made) { made->Init(offer); });
    if (!window) co_return;
    // Input is locked for one second, so that a hasty tap buys nothing.
    const LockHold lock = Locker::Hold("LadderOfferWindowInit");
    co_await DelayedCall::Wait(1, window);
}

void LadderOfferWindow::Init(UserOfferLadder* offer) {
    SetOffer(_ladder = offer);
    _desc->Set(offer->Desc());
    FillUp();
    if (!_panels.empty()) _panels.front()->Unlock(true);
    CloseWithOffer();
}

std::vector<LadderOfferItemPanel*> LadderOfferWindow::FillUp() {
    std::vector<LadderOfferItemPanel*> added;
    const std::vector<LadderStep> chain = _ladder->Chain();
    // The number of panels serves as the index of the next step, so `Chain()` must begin with the
    // step of the front panel. With two panels left, `chain[2]` is added at twice the step
    // distance below the top.
    while (_panels.size() < std::min(chain.size(), PANELS_COUNT_ON_SCREEN)) {
        LadderOfferItemPanel* panel = CopyOfPrototype(_stepTemplate.Get());
        panel->Init(chain[_panels.size()], {this, [this] { TakeFirst(); }});
        panel->Owner()->SetAnchoredPosition({0, -_stepDistance * static_cast<float>(_panels.size())});
        _panels.push_back(added.emplace_back(panel));
    }
    return added;
}

void LadderOfferWindow::TakeFirst() {
    const LadderOfferItemPanel& panel = *_panels.front().Get();
    const LadderStep step = panel.Step();
    // A free step skips this test, so being offline doesn't stop the player from taking it here.
    if (step.IsPaid() && !Game::Network->IsOnline()) return NoConnectionWindow::Of();
    PurchaseButton::LockUntil(panel.Button(), step.IsPaid() ? _ladder->BuyItems(step.PackId, step.Id)
                                                            : _ladder->DropItems(step));
}

Promise<> LadderOfferWindow::HidePanelAndUpdate(std::vector<ItemCount> items) {
    if (_panels.empty()) co_return;
    const LockHold lock = Locker::Hold("ladderOfferDrop");
    const Ref<LadderOfferItemPanel> taken = _panels.front();
    // The taken panel leaves the queue before the first wait, so the move below concerns just the
    // panels that stay.
    _panels.pop_front();
    if (DropController* drops = DropController::Current())
        drops->DropItems(items, taken->Owner()->Position(), true);
    co_await taken->InitForAnimDone();
    co_await ScaleTween(taken->Owner(), 0.f, PANEL_DISSAPEARING_TIME).Ease(Easing::InBack).Ending();
    taken->Owner()->Destroy();

    // With a step distance of 200, the panels at -200 and -400 move to 0 and -200, which frees
    // -400 for the next step.
    for (LadderOfferItemPanel* panel : _panels)
        AnchoredMoveTween(panel->Owner(), {0, _stepDistance}, CONTENT_MOVING_TIME)
            .Relative()
            .Ease(Easing::InOutQuad);
    // `FillUp` places new panels by their index, so the others must have reached their places
    // before it runs.
    co_await DelayedCall::Wait(CONTENT_MOVING_TIME, this);
    for (LadderOfferItemPanel* panel : FillUp())
        ScaleTween(panel->Owner(), 1.f, PANEL_APEARANCE_TIME).From(Vector3()).Ease(Easing::OutBack);
    // The queue is empty here when the last step has been taken. Otherwise the new front panel,
    // moved up or just added, opens its padlock with the animation.
    if (!_panels.empty()) _panels.front()->Unlock(false);
}
