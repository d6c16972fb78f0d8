#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Tells the player that the progress is now saved with a social network. Opened after the reload that
/// follows a sign-in.
class SocialConnectedWindow : public AbstractWindow {
    COMPONENT(SocialConnectedWindow, AbstractWindow)
public:
    static SocialConnectedWindow* Of(const std::string& socialName);
    static void TellConnectedOnRestart(const std::string& sn);
    /// After the next reload, tells the player about the sign-out, unless the player is signed in again by
    /// then.
    static void TellDisconnectedOnRestart(const std::string& sn);

private:
    void Init(const std::string& socialName);

    Ref<Text> _title, _desc;
    Ref<ButtonText> _continueButton;
};
