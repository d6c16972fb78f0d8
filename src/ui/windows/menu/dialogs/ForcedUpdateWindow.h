#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Asks the player to update the program, with a button to the store. The player can't close this window.
class ForcedUpdateWindow : public AbstractWindow {
    COMPONENT(ForcedUpdateWindow, AbstractWindow)
public:
    static ForcedUpdateWindow* Of();

private:
    void Init();

    Ref<Text> _attention, _message;
    Ref<ButtonText> _btn;
};
