#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// This version of the game may no longer be played. The window leads to the store, and stays.
class ForcedUpdateWindow : public AbstractWindow {
    COMPONENT(ForcedUpdateWindow, AbstractWindow)
public:
    static ForcedUpdateWindow* Of();

private:
    void Init();

    Ref<Text> _attention, _message;
    Ref<ButtonText> _btn;
};
