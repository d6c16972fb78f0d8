/*
 * Tells the player, after the reload, that a social network was connected or disconnected. The
 * connector's two hooks are answered here during static initialization. The answers and the two
 * public Tell functions open nothing themselves: they queue a factory through OpenWindowOnRestart,
 * and the factory picks the window when it runs.
 */
#include "ui/windows/menu/account/SocialConnectedWindow.h"

#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(SocialConnectedWindow, FIELD(_title), FIELD(_desc), FIELD(_continueButton));

namespace {
// `title` is a localization key, but `text` must already be localized. A null window is passed on
// to the caller, without a button.
AbstractWindow* Tell(const char* title, const std::string& text) {
    InfoWindow* window = InfoWindow::Of(Game::Localize(title), text);
    if (window)
        window->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("ok"))
            ->FinishAddingButtons();
    return window;
}

// A network listed here is reported with SocialConnectedWindow; any other name gets the plain
// InfoWindow with the same description.
bool HasOwnWindow(const std::string& sn) {
    return sn == SocialNetwork::GOOGLE_SIGN_IN || sn == SocialNetwork::APPLE || sn == SocialNetwork::IOS ||
           sn == SocialNetwork::VKONTAKTE || sn == SocialNetwork::HUAWEI_SIGN_IN;
}

// The array is there for its initializers: building it registers both handlers.
const bool KNOWN[] = {
    MobileSocialConnector::TellConnectedOnRestart.Answer(SocialConnectedWindow::TellConnectedOnRestart),
    MobileSocialConnector::TellSignedOutOnRestart.Answer([] {
        // The handler gets no network name, so the text is the general one.
        Game::Windows->OpenWindowOnRestart(
            {nullptr, [] { return Tell("sn_disconnect_title", Game::Localize("save_desc")); }});
    }),
};
} // namespace

SocialConnectedWindow* SocialConnectedWindow::Of(const std::string& socialName) {
    return Game::Windows->ScreenChange<SocialConnectedWindow>(
        OtherWindows::Minimize, [&](SocialConnectedWindow* window) { window->Init(socialName); });
}

// The name of the network is also its localization key.
void SocialConnectedWindow::Init(const std::string& socialName) {
    _title->Set(Game::Localize(socialName) + " " + Game::Localize("connected"));
    _desc->Set(Utils::Localize("sn_connect_desc", Game::Localize(socialName)));
    SetUpButton(_continueButton, "continue", this, &SocialConnectedWindow::Close);
}

void SocialConnectedWindow::TellConnectedOnRestart(const std::string& sn) {
    // `sn` is copied into the lambda, because the lambda runs after this call has returned. The
    // return type is spelled out because the two branches return different pointer types.
    Game::Windows->OpenWindowOnRestart(
        {nullptr, [sn]() -> AbstractWindow* {
             if (HasOwnWindow(sn)) return Of(sn);
             return Tell("sn_connect_title", Utils::Localize("sn_connect_desc", Game::Localize(sn)));
         }});
}

void SocialConnectedWindow::TellDisconnectedOnRestart(const std::string& sn) {
    Game::Windows->OpenWindowOnRestart(
        {nullptr, [sn]() -> AbstractWindow* {
             // Checked when the window is due, not when it is queued, so a new sign-in in between
             // suppresses the message.
             if (Game::Social->Adapter->IsLoggedIn) return nullptr;
             return Tell("sn_disconnect_title", Utils::Localize("sn_disconnect_desc", Game::Localize(sn)));
         }});
}
