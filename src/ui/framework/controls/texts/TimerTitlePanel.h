#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <functional>
#include <string>

class Text;

/// A title and a countdown, which is updated regularly. The caller supplies the countdown's text.
class TimerTitlePanel : public Component {
    COMPONENT(TimerTitlePanel, Component)
public:
    /// Raised at each update of the countdown.
    Event<> OnTimerEvent;

    /// Shows the result of `timerText`, at once and again every `checkIntervalSeconds`. When `timerEnded`
    /// returns true, stops and calls `onEndedTimer`.
    void Init(const std::string& title, std::function<std::string()> timerText,
              std::function<bool()> timerEnded, std::function<void()> onEndedTimer = {},
              float checkIntervalSeconds = 1);

private:
    Ref<Text> textTitle;
    Ref<Text> textTimer;
    Subscription _timerUpdate;
};
