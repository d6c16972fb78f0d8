#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Asks for the player's consent to the terms of use and the privacy policy. `Close` quits the program if the
/// player hasn't consented.
class GDPRWindow : public AbstractWindow {
    COMPONENT(GDPRWindow, AbstractWindow)
public:
    /// Resolved when consent is given, or not needed.
    static Promise<> GDPRCheck();
    /// Opens the window as soon as windows can open. Resolved when the player has accepted, and rejected if
    /// the window closes in any other way.
    static Promise<> Of();
    /// Saves in the preferences that the player needn't be asked for consent.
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
