#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Says that the game needs the internet. Nothing else opens until it is closed.
class NoConnectionWindow : public AbstractWindow {
    COMPONENT(NoConnectionWindow, AbstractWindow)
public:
    static constexpr const char* NO_CONNECTION_WIN_LOCK = "OpenNoConnectionWindow";

    /// The callback runs once in any case: see WindowsController::OpenAlone.
    static void Of(Callback<> btnClickCallback = {}, const Json::Map& addLogParams = {});

    void Init();

private:
    Ref<Text> _title;
    Ref<Text> _desc;
    Ref<ButtonText> _btn;
};
