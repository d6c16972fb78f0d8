#pragma once

#include "net/operations/AccountOperations.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Image;
class Text;

/// One of the two saved games in ChooseSnProfileWindow, with the player's name, picture and level.
class ChooseSnProfilePanelItem : public Component {
    COMPONENT(ChooseSnProfilePanelItem, Component)
public:
    void Init(const std::string& deviceText, const std::string& sessionText, const std::string& playerName,
              const std::string& playerAvatarUrl, int playerLevel, Callback<> onClick);

private:
    Ref<Text> _device, _session, _playerName, _level;
    Ref<Image> _avatar;
    Ref<ButtonText> _chooseButton;
};

/// Lets the player choose between the device's saved game and that of a social account.
class ChooseSnProfileWindow : public AbstractWindow {
    COMPONENT(ChooseSnProfileWindow, AbstractWindow)
public:
    enum class Choice { None, Device, Saved };
    /// Resolved with the player's choice when the window has closed.
    static Promise<Choice> Of(const GetSNUserInfoOperation::Response& saved);

private:
    void Init(const GetSNUserInfoOperation::Response& saved);
    void AskAgain();
    void Choose(Choice choice);

    Ref<Text> _title;
    Ref<ChooseSnProfilePanelItem> _currentSessionPanel, _fbSessionPanel;
    Choice _choice = Choice::None;
};
