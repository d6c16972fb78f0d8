#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Tells the player that an event needs a newer version of the program. Until this window is closed, no other
/// one can open except ChooseSaveWindow.
class EventUpdateWindow : public AbstractWindow {
    COMPONENT(EventUpdateWindow, AbstractWindow)
public:
    static constexpr const char* EVENT_UPDATE_WIN_LOCK = "EventUpdateWindow";

    static EventUpdateWindow* Of(const Json::Map& addLogParams = {});

private:
    void Init();
    void OnClose() override;

    Ref<Text> _attention, _message;
    Ref<ButtonText> _btn;
};
