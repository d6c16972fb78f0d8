#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Tells the player that the game needs an internet connection. Other windows are locked until this one is
/// closed.
class NoConnectionWindow : public AbstractWindow {
    COMPONENT(NoConnectionWindow, AbstractWindow)
public:
    static constexpr const char* NO_CONNECTION_WIN_LOCK = "OpenNoConnectionWindow";

    /// Opens the window. The callback is called once in any case: see WindowsController::OpenAlone.
    static void Of(Callback<> btnClickCallback = {}, const Json::Map& addLogParams = {});

    void Init();

private:
    Ref<Text> _title;
    Ref<Text> _desc;
    Ref<ButtonText> _btn;
};
