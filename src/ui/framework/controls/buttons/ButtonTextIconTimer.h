#pragma once

#include "ui/framework/controls/buttons/ButtonTextIcon.h"

/// A button that also shows a countdown, such as "01:05:09".
class ButtonTextIconTimer : public ButtonTextIcon {
    COMPONENT(ButtonTextIconTimer, ButtonTextIcon)
public:
    /// Counts down `timerTime` seconds, and then calls the action once. If no time is left to begin with, the
    /// action is called at once.
    void SetupTimer(std::int64_t timerTime, Counted* owner = nullptr, Action onTimerDone = {});
    std::int64_t TimeLeft() const;

private:
    void Tick(const Action& onTimerDone);

    Ref<Text> _timerText;
    Subscription _timerSub;
    std::int64_t _timerUntil = 0;
};
