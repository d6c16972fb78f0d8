#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class LevelEndWarnings;
class Text;

/// Asks whether the running level is really to be left. Its button first shows each warning that is due;
/// closing the window goes back to the level.
class LeaveLevelWindow : public AbstractWindow {
    COMPONENT(LeaveLevelWindow, AbstractWindow)
public:
    static LeaveLevelWindow* Of();

private:
    void Init();
    void OnButtonLeaveClick();

    Ref<Text> _title;
    Ref<ButtonText> _btnLeave;
    Ref<LevelEndWarnings> _warnings;
};
