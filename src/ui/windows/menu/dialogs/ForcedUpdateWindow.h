#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Tells the player that this version of the program is too old to be played. The window has a button to the
/// store, and can't be closed.
class ForcedUpdateWindow : public AbstractWindow {
    COMPONENT(ForcedUpdateWindow, AbstractWindow)
public:
    static ForcedUpdateWindow* Of();

private:
    void Init();

    Ref<Text> _attention, _message;
    Ref<ButtonText> _btn;
};
