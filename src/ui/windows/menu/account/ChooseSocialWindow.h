#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Lists the social networks with which the player can sign in to save the progress. A player who is signed
/// in can only sign out here.
class ChooseSocialWindow : public AbstractWindow {
    COMPONENT(ChooseSocialWindow, AbstractWindow)
public:
    static ChooseSocialWindow* Of();

private:
    void Init();
    void ShowButtons(bool isLoggedIn);
    static void LogoutFromSocial(const std::string& sn);

    Ref<Text> _title, _desc;
    Ref<ButtonText> _appleButton, _googleButton, _vkButton, _hsiButton;
};
