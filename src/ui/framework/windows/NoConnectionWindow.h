#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Tells the player that the game needs an internet connection.
class NoConnectionWindow : public AbstractWindow {
    COMPONENT(NoConnectionWindow, AbstractWindow)
public:
    static constexpr const char* NO_CONNECTION_WIN_LOCK = "OpenNoConnectionWindow";

    /// Opens the window by WindowsController::OpenAlone, which also calls the callback.
    static void Of(Callback<> btnClickCallback = {}, const Json::Map& addLogParams = {});

    void Init();

private:
    Ref<Text> _title;
    Ref<Text> _desc;
    Ref<ButtonText> _btn;
};
