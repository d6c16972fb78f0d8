#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// What the back key asks in the menu: whether to leave the game.
class ExitWindow : public AbstractWindow {
    COMPONENT(ExitWindow, AbstractWindow)
public:
    static ExitWindow* Of();

private:
    void Init();

    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnExit, _btnCancel;
};
