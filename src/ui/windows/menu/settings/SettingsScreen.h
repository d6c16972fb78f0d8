#pragma once

#include "ui/hud/menu/MenuScreen.h"

class ButtonText;
class SettingsPanel;
class Text;

/// The settings as a tab of the menu. At present, the menu has no such tab.
class SettingsScreen : public MenuScreen {
    COMPONENT(SettingsScreen, MenuScreen)
public:
    void OnStart() override;
    void OnShow() override;

private:
    Ref<Text> _title;
    Ref<SettingsPanel> _panel;
    Ref<ButtonText> _btnChangeName;
};
