#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Asks whether the player wants to quit the program.
class ExitWindow : public AbstractWindow {
    COMPONENT(ExitWindow, AbstractWindow)
public:
    static ExitWindow* Of();

private:
    void Init();

    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnExit, _btnCancel;
};
