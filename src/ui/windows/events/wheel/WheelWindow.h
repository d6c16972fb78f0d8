#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class WheelGame;

/// The wheel of fortune, as its bar in the menu opens it.
class WheelWindow final : public AbstractWindow {
    COMPONENT(WheelWindow, AbstractWindow)
public:
    static WheelWindow* Of();

private:
    Ref<WheelGame> _game;
};
