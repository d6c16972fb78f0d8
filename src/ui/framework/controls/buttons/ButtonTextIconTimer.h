#pragma once

#include "ui/framework/controls/buttons/ButtonTextIcon.h"

/// A button that also counts down: "01:05:09".
class ButtonTextIconTimer : public ButtonTextIcon {
    COMPONENT(ButtonTextIconTimer, ButtonTextIcon)
public:
    /// Seconds of the game's clock. The action comes once, perhaps at once.
    void SetupTimer(std::int64_t timerTime, Counted* owner = nullptr, Action onTimerDone = {});
    std::int64_t TimeLeft() const;

private:
    void Tick(const Action& onTimerDone);

    Ref<Text> _timerText;
    Subscription _timerSub;
    std::int64_t _timerUntil = 0;
};
