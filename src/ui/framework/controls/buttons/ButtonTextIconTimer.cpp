/*
 * Counts down to a stored end time. The time left is computed from the clock at each tick, so late
 * ticks don't add up to an error.
 */
#include "ui/framework/controls/buttons/ButtonTextIconTimer.h"

#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"

#include <algorithm>

COMPONENT_FIELDS(ButtonTextIconTimer, FIELD(_timerText));

std::int64_t ButtonTextIconTimer::TimeLeft() const {
    return std::max<std::int64_t>(_timerUntil - GameTime::Now(), 0);
}

void ButtonTextIconTimer::SetupTimer(std::int64_t timerTime, Counted* owner, Action onTimerDone) {
    _timerUntil = GameTime::Now() + timerTime;
    // Ends an earlier countdown, so that two never run at once.
    _timerSub.End();
    if (TimeLeft() > 0) {
        _timerSub = GameTime::EverySecond(owner ? owner : this, [this, onTimerDone] { Tick(onTimerDone); });
        _timerSub.Tie(this);
    }
    // Shows the time at once instead of a second later. For a `timerTime` of 0, this call also
    // runs the action.
    Tick(onTimerDone);
}

void ButtonTextIconTimer::Tick(const Action& onTimerDone) {
    const std::int64_t left = TimeLeft();
    if (_timerText) _timerText->Set(TextFormatting::GetNumericTime(left, true, true));
    if (left > 0) return;
    _timerSub.End();
    if (onTimerDone) onTimerDone();
}
