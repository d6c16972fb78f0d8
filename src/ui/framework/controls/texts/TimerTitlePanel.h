#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <functional>
#include <string>

class Text;

/// A title with a time below it that keeps itself up to date. Whoever owns it says how the time reads.
class TimerTitlePanel : public Component {
    COMPONENT(TimerTitlePanel, Component)
public:
    /// At every refresh.
    Event<> OnTimerEvent;

    /// Asks for the text now and every so many seconds, until the end has come.
    void Init(const std::string& title, std::function<std::string()> timerText,
              std::function<bool()> timerEnded, std::function<void()> onEndedTimer = {},
              float checkIntervalSeconds = 1);

private:
    Ref<Text> textTitle;
    Ref<Text> textTimer;
    Subscription _timerUpdate;
};
