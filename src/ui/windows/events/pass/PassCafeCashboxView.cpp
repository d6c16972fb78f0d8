/*
 * Draws the cash box from `_pass->Cashbox` and passes taps on to the callbacks of its owner.
 * `Init` must come first, since the other methods read `_pass`. `UpdateVisual` can be called again
 * after each change, while `RemoveLock` plays the opening before it redraws.
 */
#include "ui/windows/events/pass/PassCafeCashboxView.h"

#include "core/Locker.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/passes/UserPassCafe.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/Format.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"

COMPONENT_FIELDS(PassCafeCashboxView, FIELD(_title), FIELD(_desc), FIELD(_contentAvailable), FIELD(_slider),
                 FIELD(_itemCountView), FIELD(_btnOpen), FIELD(_btnHint), FIELD(_lockAnimation));

void PassCafeCashboxView::Init(UserPassCafe* pass, Callback<> onGetReward, Callback<> onHint) {
    _pass = pass;
    _title->Set(PassCafeCash::Title());
    SetUpButton(_btnOpen, "claim", this, [onGetReward] { onGetReward(); });
    _btnHint->SetOnClick(this, [onHint] { onHint(); });
    UpdateVisual();
}

void PassCafeCashboxView::UpdateVisual() {
    const PassCafeCash& cashbox = _pass->Cashbox;
    _desc->Set(cashbox.IsAvailable() ? cashbox.Desc() : cashbox.InactiveDesc());
    _btnHint->SetTouchable(cashbox.IsLocked());
    _lockAnimation->Owner()->SetActive(cashbox.IsLocked());
    if (cashbox.IsLocked()) _lockAnimation->Play("st_0");

    _contentAvailable->SetActive(cashbox.IsAvailable() && cashbox.Current());
    // This also guards the lines below, which use `Current()` without a check: the content is
    // active only if it isn't null.
    if (!_contentAvailable->ActiveSelf()) return;
    // The button and the slider exclude each other: the slider gives way once the reward can be
    // taken.
    _btnOpen->Owner()->SetActive(cashbox.CanTakeReward());
    _slider->Owner()->SetActive(!cashbox.CanTakeReward());
    _slider->SetLimits(0, static_cast<float>(cashbox.TotalNeed()));
    _slider->SetValue(static_cast<float>(cashbox.Progress()));
    _itemCountView->SetItem(cashbox.Current()->Reward.Item());
    _slider->Owner()->FirstBelowOrInactive<Text>()->Set(
        Format("{}/{}", cashbox.Progress(), cashbox.TotalNeed()));
}

Promise<> PassCafeCashboxView::RemoveLock() {
    // The padlock still shows the state of the last `UpdateVisual`. If that method ran between the
    // unlocking and this call, it would hide the padlock, and the animation would be skipped.
    if (!_lockAnimation->Owner()->Active()) co_return;
    const LockHold lock = Locker::Hold("cashbox_unlock");
    co_await _lockAnimation->Play("st_1");
    // The view may be destroyed while the animation plays.
    if (Exists()) UpdateVisual();
}
