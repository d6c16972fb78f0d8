#pragma once

#include "engine/scene/Object.h"

class ButtonText;
class SettingsToggler;
class Text;

/// The switches and buttons of the settings, for SettingsWindow and SettingsScreen. Each switch changes
/// UserSettings at once.
class SettingsPanel : public Component {
    COMPONENT(SettingsPanel, Component)
public:
    void Init();
    void CheckButtonsState();

private:
    void InitButtons();
    void ShowUid();
    void UpdateValues();
    void OnChatToggleClick();
    void CopyUID();

    Ref<SettingsToggler> _toggleMusic, _toggleSound, _toggleHint, _toggleNotify;
    Ref<ButtonText> _btnSupport, _btnChatOnOff, _btnFindTeam, _btnLeaveTeam, _btnLanguage, _btnSave;
    Ref<ButtonText> _copyUidButton;
    Ref<Text> _versionText;
};
