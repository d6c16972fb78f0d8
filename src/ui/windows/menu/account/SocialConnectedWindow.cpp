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
const bool KNOWN =
    MobileSocialConnector::TellConnectedOnRestart.Answer(SocialConnectedWindow::TellConnectedOnRestart);

/// The texts are those of this family of keys.
AbstractWindow* Tell(const std::string& what, const std::string& sn) {
    InfoWindow* window =
        InfoWindow::Of(Game::Localize(what + "_title"), Utils::Localize(what + "_desc", Game::Localize(sn)));
    if (window)
        window->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("ok"))
            ->FinishAddingButtons();
    return window;
}

bool HasOwnWindow(const std::string& sn) {
    return sn == SocialNetwork::GOOGLE_SIGN_IN || sn == SocialNetwork::APPLE || sn == SocialNetwork::IOS ||
           sn == SocialNetwork::VKONTAKTE || sn == SocialNetwork::HUAWEI_SIGN_IN;
}
} // namespace

SocialConnectedWindow* SocialConnectedWindow::Of(const std::string& socialName) {
    return Game::Windows->ScreenChange<SocialConnectedWindow>(
        OtherWindows::Minimize, [&](SocialConnectedWindow* window) { window->Init(socialName); });
}

void SocialConnectedWindow::Init(const std::string& socialName) {
    _title->Set(Game::Localize(socialName) + " " + Game::Localize("connected"));
    _desc->Set(Utils::Localize("sn_connect_desc", Game::Localize(socialName)));
    SetUpButton(_continueButton, "continue", this, &SocialConnectedWindow::Close);
}

void SocialConnectedWindow::TellConnectedOnRestart(const std::string& sn) {
    Game::Windows->OpenWindowOnRestart(
        {nullptr, [sn]() -> AbstractWindow* { return HasOwnWindow(sn) ? Of(sn) : Tell("sn_connect", sn); }});
}

void SocialConnectedWindow::TellDisconnectedOnRestart(const std::string& sn) {
    Game::Windows->OpenWindowOnRestart(
        {nullptr, [sn] { return Game::Social->Adapter->IsLoggedIn ? nullptr : Tell("sn_disconnect", sn); }});
}
