/*
 * Runs one lane of a race: a slider carries the figure from the score last viewed to the newest
 * one, and at the finish a chest may replace it. Init has to come first, as it sets the race and
 * the start value that the other methods read. UpdateProgress takes new data, drives the slider
 * and then lets CheckEnd look at the finish.
 */
#include "ui/windows/events/races/DeliveryRaceUserView.h"

#include "core/Utils.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/races/UserRaceBase.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/windows/events/common/PrizeChest.h"
#include "ui/windows/reward/ChestView.h"

COMPONENT_FIELDS(DeliveryRaceUserView, FIELD(_sliderCar), FIELD(_car), FIELD(_finishMedalBtn),
                 FIELD(_panelPlace), FIELD(_chest), FIELD(_btnOpenReward), FIELD(_animDurationScale));

void DeliveryRaceUserView::Init(const EventUserData& user, UserRaceBase* race,
                                Callback<void(ChestView*)> onTake) {
    _race = race;
    _user = user;
    ShowPlayer(user, race->Room.RatingData);
    _car->AddSkin(user.User->IsCurrent() ? "own" : "other");
    _car->UpdateSkin();
    _finishMedalBtn->SetOnClick(this, [this] {
        ShowPrizeHint(_finishMedalBtn->Owner(), _user.Place, _race->Room.RewardFor(_user.Place));
    });
    SetUpButton(_btnOpenReward, "unlock", this, [this, onTake] { onTake(_chest); });

    // Starts from the last viewed score and not from user.Scores, so that a later UpdateProgress
    // still has the way between them to drive.
    _currentValue = race->GetLastViewedScore(user.User->Uid());
    _sliderCar->SetValue(ShareOf(_currentValue));
    UpdateScore();
    CheckEnd(0);
}

// Maps a score to the range 0 to 1: 3 of 10 gives 0.3, and 12 of 10 is cut to 1. The inner max
// prevents a division by zero.
float DeliveryRaceUserView::ShareOf(int score) const {
    return std::clamp(static_cast<float>(score) / static_cast<float>(std::max(_race->NeedScores, 1)), 0.f,
                      1.f);
}

void DeliveryRaceUserView::UpdateScore() {
    _score->Set(std::to_string(_user.Scores));
    _score->Owner()->Parent()->SetActive(_user.Scores > 0);
    ShowPlace(_user.Place, false);
}

Promise<> DeliveryRaceUserView::UpdateProgress(EventUserData user) {
    _user = std::move(user);
    UpdateScore();
    if (_user.Scores < 1 || _user.Scores == _currentValue) co_return;
    // The order matters: exchange returns the old score for `from` and stores the new one, which
    // `to` then reads. A drive from 0.2 to 0.5 lasts 0.3 of _animDurationScale.
    const float from = ShareOf(std::exchange(_currentValue, _user.Scores)), to = ShareOf(_currentValue);
    _car->PlaySequence({"run1", "run"}, true);
    co_await Tween::Value(this, from, to, _animDurationScale * std::abs(to - from),
                          [this](float share) { _sliderCar->SetValue(share); })
        .Ease(Easing::InOutQuad)
        .Ending();
    _car->PlaySequence({"run2", "idle"}, true);
    CheckEnd(0.25f);
}

void DeliveryRaceUserView::CheckEnd(float fadeSeconds) {
    // The flag is set only when the goal is reached, because || stops at a true left side. With
    // the operands swapped, the first call would mark the lane as completed too early.
    if (_currentValue < _race->NeedScores || std::exchange(_isCompleted, true)) return;
    // If this place wins no prize, the figure stays at the finish line.
    if (!_race->Room.Rewards.Has(_user.Place)) return;
    Utils::DOFade(_sliderCar->Owner(), 0, fadeSeconds);
    _panelPlace->SetActive(true);
    _chest->SetLook(PrizeChest::LookOf(_user.Place));
    _btnOpenReward->Owner()->SetActive(_user.User->IsCurrent());
    ScaleTween(_panelPlace, 1, 2 * fadeSeconds).From(Vector3()).Ease(Easing::OutBack);
}
