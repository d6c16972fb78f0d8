#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class LevelEndWarnings;
class Text;

/// Asks whether the player really wants to leave the running level. Each press of "Leave" shows the next
/// warning. A press after the last warning leaves the level.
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
