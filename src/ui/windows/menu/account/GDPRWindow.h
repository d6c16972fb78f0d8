#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Asks for the player's consent to how their data is treated. If the player closes it in any other way than
/// by its button, the game ends.
class GDPRWindow : public AbstractWindow {
    COMPONENT(GDPRWindow, AbstractWindow)
public:
    /// Resolved when consent is given, or not needed.
    static Promise<> GDPRCheck();
    /// Waits until windows may open; resolved when the player has accepted.
    static Promise<> Of();
    /// The player is never asked again.
    static void SetAccepted();

    static void OpenTermsOfService();
    static void OpenPrivacyPolicy();
    void OnAcceptBtnClick();
    void ForceClose() override;

private:
    void Init();
    void OnClose() override;

    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnPolicy, _btnTermsOfUse, _btnAccept;
    bool _accepted = false;
    bool _isTakenDown = false;
};
