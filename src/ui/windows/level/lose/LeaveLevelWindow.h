#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class LevelEndWarnings;
class Text;

/// Asks whether the player really wants to leave the running level. Shows one warning after another, and
/// leaves the level only when the player presses "Leave" after the last warning.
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
