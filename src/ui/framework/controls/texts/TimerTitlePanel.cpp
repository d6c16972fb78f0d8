/*
 * Runs one repeating tick that writes the countdown, raises the event and then asks whether the
 * time is up. A new `Init` ends the previous countdown first.
 */
#include "ui/framework/controls/texts/TimerTitlePanel.h"

#include "engine/time/Streams.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(TimerTitlePanel, FIELD(textTitle), FIELD(textTimer));

void TimerTitlePanel::Init(const std::string& title, std::function<std::string()> timerText,
                           std::function<bool()> timerEnded, std::function<void()> onEndedTimer,
                           float checkIntervalSeconds) {
    if (textTitle) textTitle->Set(title);
    _timerUpdate.End();
    const auto tick = [=, this] {
        if (textTimer) textTimer->Set(timerText());
        OnTimerEvent.Raise();
        if (!timerEnded()) return;
        _timerUpdate.End();
        if (onEndedTimer) onEndedTimer();
    };
    _timerUpdate = Streams::Interval(checkIntervalSeconds, this, tick);
    // Comes after the subscription is stored, so that a countdown that has already ended can stop
    // it in this first tick.
    tick();
}
