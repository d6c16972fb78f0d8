#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Says that the progress is now saved with a network. Signing in and out both end in a reload, so the player
/// is told after that.
class SocialConnectedWindow : public AbstractWindow {
    COMPONENT(SocialConnectedWindow, AbstractWindow)
public:
    static SocialConnectedWindow* Of(const std::string& socialName);
    static void TellConnectedOnRestart(const std::string& sn);
    /// Nothing is said when somebody is signed in by then.
    static void TellDisconnectedOnRestart(const std::string& sn);

private:
    void Init(const std::string& socialName);

    Ref<Text> _title, _desc;
    Ref<ButtonText> _continueButton;
};
