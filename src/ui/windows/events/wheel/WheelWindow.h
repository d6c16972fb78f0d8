#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class WheelGame;

/// The window with the wheel of fortune.
class WheelWindow final : public AbstractWindow {
    COMPONENT(WheelWindow, AbstractWindow)
public:
    static WheelWindow* Of();

private:
    Ref<WheelGame> _game;
};
