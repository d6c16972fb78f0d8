#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class SettingsPanel;
class Text;

/// The settings, with the ways to the profile, to the small print and to deleting the account.
class SettingsWindow : public AbstractWindow {
    COMPONENT(SettingsWindow, AbstractWindow)
public:
    static SettingsWindow* Of();

private:
    void Init();

    Ref<Text> _title;
    Ref<SettingsPanel> _panel;
    Ref<ButtonText> _btnChangeName, _btnDelete, _btnPolicy, _btnTermsOfUse;
};
