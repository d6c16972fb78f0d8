#pragma once

#include "engine/scene/Object.h"

class Text;

/// A badge that shows either a short text or an exclamation mark.
class AlarmWithText final : public Component {
    COMPONENT(AlarmWithText, Component)

public:
    void SetText(const std::string& text);
    void SetAlarm();

private:
    Ref<Text> _alarmText;
    Ref<Object> _alarmImage;
};
