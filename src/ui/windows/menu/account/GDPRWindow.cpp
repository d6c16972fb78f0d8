/*
 * Obtains consent to the terms before the game goes on. GDPRCheck decides whether to ask, and Of
 * shows the window and turns its closing into success or rejection. OnAcceptBtnClick saves the
 * consent and sets _accepted, which both Of and OnClose read.
 */
#include "ui/windows/menu/account/GDPRWindow.h"

#include "config/Settings.h"
#include "core/Screens.h"
#include "engine/ui/Text.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/preloader/PreloaderScreen.h"

COMPONENT_FIELDS(GDPRWindow, FIELD(_title), FIELD(_desc), FIELD(_btnPolicy), FIELD(_btnTermsOfUse),
                 FIELD(_btnAccept));

// Lets other code accept through the same path as the button. Without an open window it does
// nothing.
static const bool KNOWN = MobileSocialConnector::AcceptOpenConsent.Answer([] {
    if (auto* window = Game::Windows->GetOpenWindow<GDPRWindow>()) window->OnAcceptBtnClick();
});

Promise<> GDPRWindow::GDPRCheck() {
    if (!SocialNetwork::IsMobile() || UserRegisterData::IsGDPRConfirmed()) co_return;
    // The user's own value wins, and the setting applies only if there is none. When no question
    // is needed, the consent is saved as well, so the next check ends at the line above.
    if (Game::User->RegisterData->NeedShowGDPR.value_or(Game::Settings->GDPRDefaultValue))
        co_await Of();
    else
        SetAccepted();
}

Promise<> GDPRWindow::Of() {
    co_await Game::Windows->WhenCreationAvailable();
    // Keep lets _accepted be read after the window has closed.
    const Keep<GDPRWindow> window =
        Game::Windows->ScreenChange<GDPRWindow>(OtherWindows::Minimize, [](GDPRWindow* w) { w->Init(); });
    co_await WhenClosed(window);
    if (!window || !window->_accepted) throw Rejection();
}

void GDPRWindow::SetAccepted() {
    UserRegisterData::SetGDPRConfirmed(true);
}

void GDPRWindow::Init() {
    CanCloseByBackButton = false;
    if (Game::Preloader) Game::Preloader->HideProgress();
    _title->Set(Game::Localize("gdpr_title"));
    _desc->Set(Game::Localize("gdpr_desc"));
    SetUpButton(_btnPolicy, "gdpr_term2", OpenPrivacyPolicy);
    SetUpButton(_btnTermsOfUse, "gdpr_term1", OpenTermsOfService);
    SetUpButton(_btnAccept, "gdpr_btn", this, &GDPRWindow::OnAcceptBtnClick);
}

void GDPRWindow::OpenTermsOfService() {
    ServerLogs::GDPRClick("term");
    Screens::OpenPage("gdpr_term1", Game::Settings->GDPR_TERM1_HREF);
}

void GDPRWindow::OpenPrivacyPolicy() {
    ServerLogs::GDPRClick("policy");
    Screens::OpenPage("gdpr_term2", Game::Settings->GDPR_TERM2_HREF);
}

void GDPRWindow::OnAcceptBtnClick() {
    ServerLogs::GDPRClick("accept");
    // Set before Close, or OnClose would quit the program in spite of the consent.
    _accepted = true;
    SetAccepted();
    Close();
}

/// Closes the window without quitting the program.
void GDPRWindow::ForceClose() {
    // Must precede the base call, because OnClose looks at this flag. Of still rejects, since
    // nothing was accepted.
    _isTakenDown = true;
    AbstractWindow::ForceClose();
}

void GDPRWindow::OnClose() {
    if (!_accepted && !_isTakenDown) Game::Quit();
}
