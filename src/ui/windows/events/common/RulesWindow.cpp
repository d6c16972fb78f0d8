/*
 * Fills a window with rules and runs it plainly or as a lesson. A lesson takes the input lock and
 * blocks the continue button; the appear animation then reveals the steps in turn, and OnShow
 * frees both. ShowAsLesson must run before the animation is requested, which checks _isLesson.
 */
#include "ui/windows/events/common/RulesWindow.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/SetUpButton.h"

COMPONENT_FIELDS(RulesWindow, FIELD(_continueButton), FIELD(_title), FIELD(_targetTransforms),
                 FIELD(_closeButton));

void RulesWindow::SetTexts(const std::string& title, const std::vector<std::string>& steps) {
    _title->Set(title);
    // Extra texts or extra steps are left alone, so the lists may differ in length.
    for (std::size_t i = 0; i < std::min(steps.size(), _targetTransforms.size()); ++i)
        _targetTransforms[i]->Find("Text")->Get<Text>()->Set(steps[i]);
}

void RulesWindow::ShowPlain(Callback<> play) {
    SetUpButton(_continueButton, "play", this, [play] { play(); });
}

void RulesWindow::ShowAsLesson(std::string lockKey) {
    _isLesson = true;
    _lock = Locker::Hold(std::move(lockKey));
    _closeButton->SetActive(false);
    SetUpButton(_continueButton, "continue", this, [this] { Close(); });
    _continueButton->SetLock(true);
}

TweenSequence RulesWindow::GetAppearAnimation() {
    TweenSequence opening = AbstractWindow::GetAppearAnimation();
    if (!_isLesson) return opening;
    // Three steps start 0, 0.25 and 0.5 s after the base animation, and the last ends 1 s after
    // it.
    float start = opening.Duration();
    for (Object* target : _targetTransforms) {
        target->SetScale(0);
        opening.Insert(start, ScaleTween(target, 1, SCALE_TIME).Ease(Easing::OutBack));
        start += SCALE_DELAY;
    }
    return opening;
}

void RulesWindow::OnShow() {
    _lock.Release();
    if (_isLesson && _continueButton) _continueButton->SetLock(false);
}
