/*
 * Shows the wheel's progress as a bar with a text such as "3 / 10", or the ribbon and the alarm
 * when a spin is ready. OnStart subscribes UpdateSlider to the wheel's progress and calls it once
 * for the first state. UpdateSlider shows or hides the widget and then queues SetSliderValue,
 * which does the drawing.
 */
#include "ui/hud/widgets/ProgressWheelSlider.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/rewards/UserWheel.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/windows/WindowsHolder.h"

COMPONENT_FIELDS(ProgressWheelSlider, FIELD(_slider), FIELD(_progress), FIELD(_tape), FIELD(_tapeText),
                 FIELD(_selfButton).Optional(), FIELD(_wheel), FIELD(_alarm), FIELD(_toogleWholeObject));

void ProgressWheelSlider::OnEnabled() {
    _wheel->Play(_tape->ActiveSelf() ? "idle_full" : "idle", true);
}

void ProgressWheelSlider::OnStart() {
    _tapeText->Set(Game::Localize("spin"));
    if (_selfButton) _selfButton->SetOnClick([] { WindowsHolder::Open("WheelWindow"); });
    Game::User->Wheel->OnUpdateProgress.Add(this, &ProgressWheelSlider::UpdateSlider);
    UpdateSlider();
}

void ProgressWheelSlider::UpdateSlider() {
    const bool isOpen = Game::User->Wheel->CanGetByLevel();
    SetEnableDisable(isOpen);
    // Each update waits until the former one has settled, so two animations never write the text
    // at once. The progress is read when the update runs, not when it is queued.
    if (isOpen)
        _sliderPromise = AllSettled({_sliderPromise}).Then(this, [this] { return SetSliderValue(true); });
}

Promise<> ProgressWheelSlider::SetSliderValue(bool needAnim) {
    const int need = Game::User->Wheel->WheelProgressNeed();
    int progress = Game::User->Wheel->WheelProgress();
    // One wheel token is enough for a spin, whatever the progress.
    if ((*Game::User->Items)[Item::WHEEL_TOKEN] > 0) progress = need;
    const bool isFull = progress >= need;
    _slider->Owner()->SetActive(!isFull);
    _tape->SetActive(isFull);
    _alarm->SetActive(isFull);
    const char* idle = isFull ? "idle_full" : "idle";
    if (_wheel->CurrentPlayingAnimation() != idle) _wheel->Play(idle, true);

    // This is asked after the bar's object was switched on or off above, because a hidden bar is
    // set at once.
    const bool animate = needAnim && _slider->ActiveAndEnabled();
    _slider->Set(isFull ? 1 : static_cast<float>(std::max(progress, 0)) / static_cast<float>(need), !animate);
    if (animate) {
        // The text follows the moving bar: with a need of 10, a share of 0.34 shows "3 / 10". The
        // exact numbers are written once the wait is over.
        Subscription counting = _slider->DisplayValue.Subscribe(this, [this, need](float share) {
            ShowText(static_cast<int>(std::nearbyint(share * static_cast<float>(need))), need);
        });
        co_await DelayedCall::Wait(_slider->TIME_DISPLAY_UPDATE, this);
        counting.End();
    }
    ShowText(std::max(progress, 0), need);
}

void ProgressWheelSlider::ShowText(int progress, int need) {
    _progress->Set(std::to_string(progress) + " / " + std::to_string(need));
}

void ProgressWheelSlider::SetEnableDisable(bool enabled) {
    if (_toogleWholeObject) return Owner()->SetActive(enabled);
    _slider->Owner()->SetActive(enabled);
    // When enabling, the alarm is left to SetSliderValue, which knows whether a spin is ready.
    if (!enabled) _alarm->SetActive(false);
}
