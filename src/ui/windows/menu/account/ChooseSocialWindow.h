#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Offers the networks with which the progress can be saved; to whoever is signed in, the way out of that
/// one.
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
