/*
 * Offers sign-in or sign-out for the social networks in use. Init subscribes to the adapter's
 * sign-in state, and ShowButtons rebuilds the description and the four buttons from it. Signing in
 * goes straight to MobileSocialConnector, while signing out first asks in a separate window.
 */
#include "ui/windows/menu/account/ChooseSocialWindow.h"

#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/windows/menu/account/SocialConnectedWindow.h"

COMPONENT_FIELDS(ChooseSocialWindow, FIELD(_title), FIELD(_desc), FIELD(_appleButton), FIELD(_googleButton),
                 FIELD(_vkButton), FIELD(_hsiButton));
// Registers the window under its name during static initialisation, so it can be opened by that
// string.
static const bool KNOWN = WindowsHolder::KnowOpener(
    "ChooseSocialWindow", []() -> AbstractWindow* { return ChooseSocialWindow::Of(); });

ChooseSocialWindow* ChooseSocialWindow::Of() {
    return Game::Windows->ScreenChange<ChooseSocialWindow>(
        OtherWindows::Stay, [](ChooseSocialWindow* window) { window->Init(); });
}

void ChooseSocialWindow::Init() {
    _title->Set(Game::Localize("save_progress"));
    // The description and the buttons are set nowhere else, so an open window follows a sign-in or
    // sign-out through this subscription.
    Game::Social->Adapter->IsLoggedIn.Subscribe(this, [this](bool isLoggedIn) { ShowButtons(isLoggedIn); });
}

void ChooseSocialWindow::ShowButtons(bool isLoggedIn) {
    const std::string present = Game::Social->Adapter->SN();
    _desc->Set(isLoggedIn ? Utils::Localize("sn_connect_desc", Game::Localize(present))
                          : Game::Localize("save_desc"));
    const auto show = [&](ButtonText* button, const std::string& sn, bool isOffered) {
        // Signed out, each offered network has a button. Signed in through VKONTAKTE, only that
        // button can remain, and it too needs NeedVK.
        button->Owner()->SetActive(isOffered && (!isLoggedIn || present == sn));
        // Runs again at each change of state, because the same button switches between the two
        // actions. The handlers copy sn, as they outlive this call.
        if (isLoggedIn)
            SetUpButton(button, sn + "_sign_out", this, [sn] { LogoutFromSocial(sn); });
        else
            SetUpButton(button, sn + "_sign_in", this, [sn] { MobileSocialConnector::SignIn(sn); });
    };
    show(_googleButton, SocialNetwork::GOOGLE_SIGN_IN, SocialNetwork::NeedGSI);
    show(_appleButton, SocialNetwork::APPLE, SocialNetwork::NeedAppleSignIn);
    show(_vkButton, SocialNetwork::VKONTAKTE, SocialNetwork::NeedVK);
    show(_hsiButton, SocialNetwork::HUAWEI_SIGN_IN, SocialNetwork::NeedHSI);
}

void ChooseSocialWindow::LogoutFromSocial(const std::string& sn) {
    // Runs only after "yes", when this function has long returned, so it holds its own copy of sn.
    // There is no window object in a static function, hence the handler is tied to Game::Windows.
    const auto signOut = [sn] {
        SocialConnectedWindow::TellDisconnectedOnRestart(sn);
        MobileSocialConnector::Disconnect();
    };
    if (auto* question = InfoWindow::Of(Game::Localize("sn_logout_title"),
                                        Utils::Localize("sn_logout_desc", Game::Localize(sn))))
        question->AddButton(ButtonTemplate::RedSquareButtonWithText, Game::Localize("no"))
            ->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("yes"), nullptr,
                        {Game::Windows, signOut})
            ->FinishAddingButtons();
}
