/*
 * Turns a total of points into a step, a slider and a text such as `3/10`, and animates points
 * that are added. `Init` shows the pass's present total, and `AnimateProgress` starts from that
 * total too. It splits the added points at the ends of the steps: `Fill` moves the slider within a
 * step, and `ChangeStage` swaps the number or the reward between two steps. With a pass of another
 * type, `_pass` is null and the animation ends at once.
 */
#include "ui/windows/events/pass/PassCafeProgressBar.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/passes/UserPassCafe.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/Format.h"
#include "ui/framework/controls/items/ItemCountView.h"

COMPONENT_FIELDS(PassProgressBar);
COMPONENT_FIELDS(PassCafeProgressBar, FIELD(_slider), FIELD(_textProgress), FIELD(_textStage),
                 FIELD(_itemCountView), FIELD(_circle), FIELD(_circleAnim), FIELD(_dropRect),
                 FIELD(_sliderParticle), FIELD(_sliderAnimDuration), FIELD(_sliderAnimEase));

static constexpr float FadeSeconds = 0.25f;

void PassCafeProgressBar::Init(UserPassBase* userPass) {
    _pass = dynamic_cast<UserPassCafe*>(userPass);
    if (!_pass) return;
    ShowGoal(_pass->TotalProgress);
    SetProgress(_pass->TotalProgress);
}

void PassCafeProgressBar::SetProgress(int totalProgress) {
    const int need = _pass->GetThresholdNeed(totalProgress),
              progress = _pass->GetThresholdProgress(totalProgress);
    _textStage->Set(_pass->GetStage(totalProgress));
    _slider->SetLimits(0, static_cast<float>(need));
    _slider->SetValue(static_cast<float>(progress));
    SetProgressText(progress, need);
}

void PassCafeProgressBar::SetProgressText(int value, int max) {
    _textProgress->Set(Format("{}/{}", value, max));
}

void PassCafeProgressBar::ShowGoal(int totalProgress) {
    const bool isOnTrack = totalProgress < _pass->TotalNeed();
    // `ChangeStage` later reads the circle's state to tell whether the bar still shows numbers or
    // already rewards of the cash box.
    _circle->SetActive(isOnTrack);
    _itemCountView->Owner()->SetActive(false);
    if (!isOnTrack) ShowCashboxReward(totalProgress);
}

void PassCafeProgressBar::ShowCashboxReward(int totalProgress) {
    const PassCafeCashboxThreshold* step = _pass->Cashbox.GetThreshold(totalProgress);
    _itemCountView->Owner()->SetActive(step);
    if (step) _itemCountView->SetItemCount(step->Reward);
}

Promise<> PassCafeProgressBar::AnimateProgress(int addValue, Promise<> delayPromise) {
    if (!_pass) co_return;
    // Read before the wait, so that points which the pass gains in the meantime don't shift the
    // start of the animation.
    int value = _pass->TotalProgress;
    const int target = value + addValue;
    co_await delayPromise;
    // Each round goes to the end of the step or to the target, whichever is nearer. With steps of
    // 10 points, 7 of them reached and 15 to add, the chunks are 3, 10 and 2. The stage changes
    // after the first two.
    while (Exists()) {
        SetProgress(value);
        const int missing = _pass->GetThresholdNeed(value) - _pass->GetThresholdProgress(value);
        const int chunk = std::min(target - value, missing);
        // The loop ends at the target, or at a step that has nothing missing. A maximum of 0 must
        // not get through, because `Fill` divides by it.
        if (chunk <= 0 || _slider->Max() <= 0) co_return;
        co_await Fill(chunk);
        value += chunk;
        if (chunk == missing) co_await ChangeStage(value);
    }
}

Promise<> PassCafeProgressBar::Fill(int points) {
    const float from = _slider->Value(), more = static_cast<float>(points);
    // The cast cuts off the fraction, so the text moves on only when a whole point is filled.
    const auto show = [this](float value) {
        _slider->SetValue(value);
        SetProgressText(static_cast<int>(value), static_cast<int>(_slider->Max()));
    };
    _sliderParticle->Play();
    // The time depends on the share of the bar: 5 points of 10 take half of `_sliderAnimDuration`,
    // or 0.25 seconds by default.
    co_await Tween::Value(this, from, from + more, more / _slider->Max() * _sliderAnimDuration, show)
        .Ease(_sliderAnimEase)
        .Ending();
    _sliderParticle->Stop();
}

Promise<> PassCafeProgressBar::ChangeStage(int totalProgress) {
    if (Game::Sound) Game::Sound->PlaySoundDropIn(nullptr);
    if (!_circle->ActiveSelf()) co_return ShowCashboxReward(totalProgress);
    // Not awaited here, so that the number can fade while the circle turns.
    const Promise<> turned = _circleAnim->PlaySequence({"st_1-2", "st_1"}, true);
    if (const std::string stage = _pass->GetStage(totalProgress); !stage.empty()) {
        co_await FadeTween(_textStage.Get(), 0, FadeSeconds).Ending();
        // The number changes while it is fully faded out, so the player sees no jump.
        _textStage->Set(stage);
        co_await FadeTween(_textStage.Get(), 1, FadeSeconds).Ending();
        co_return co_await turned;
    }
    // No further step has a number, so the circle fades out before `ShowGoal` replaces it with the
    // reward.
    co_await Utils::DOFade(_circle, 0, FadeSeconds).Ending();
    ShowGoal(totalProgress);
    co_await Utils::DOFade(_itemCountView->Owner(), 1, FadeSeconds, 0).Ending();
}
