#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class SettingsPanel;
class Text;

/// The window with the settings, and with buttons such as those for the profile and the privacy policy.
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
