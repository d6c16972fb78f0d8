/*
 * Connects the switches and buttons of the settings to the player's profile. Init must be called
 * by the owner of the panel; it fills everything in and subscribes to later changes. From then on,
 * UpdateValues refreshes the four switches on a return to the menu, and CheckButtonsState
 * refreshes the chat and team buttons when the team data is updated, the chat is switched or the
 * owner asks for it.
 */
#include "ui/windows/menu/settings/SettingsPanel.h"

#include "config/StaticData.h"
#include "core/BaseTemplates.h"
#include "core/Utils.h"
#include "engine/device/Device.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "service/WhenConnected.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/buttons/SettingsToggler.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/windows/menu/account/ChooseSocialWindow.h"
#include "ui/windows/menu/settings/LanguageChangeWindow.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"
#include "ui/windows/teams/team/CommunityListView.h"

COMPONENT_FIELDS(SettingsPanel, FIELD(_toggleMusic), FIELD(_toggleSound), FIELD(_toggleHint),
                 FIELD(_toggleNotify), FIELD(_btnSupport), FIELD(_btnChatOnOff), FIELD(_btnFindTeam),
                 FIELD(_btnLeaveTeam), FIELD(_btnLanguage), FIELD(_btnSave), FIELD(_copyUidButton),
                 FIELD(_versionText));

void SettingsPanel::Init() {
    // The group of the loaded static data comes before that of the user. Version 3.1 with groups
    // "a" and "b" gives "3.1 (a/b)".
    _versionText->Set(
        Format("{} ({}/{})", Device::About().version, Game::Static->LoadedGroup(), UserData::Group()));
    // The button stays empty and gets no click action until there is a connection, when ShowUid
    // sets both.
    _copyUidButton->SetText("");
    WhenConnected(this).Then(this, [this] { ShowUid(); });
    InitButtons();
    CheckButtonsState();
    UpdateValues();
    Game::HudState.SubscribeChanges(this, [this](HudState state) {
        // The player can also switch the music and the sounds during a level.
        if (state == HudState::Menu) UpdateValues();
    });
    Game::User->Community->Updated.Add(this, [this] { CheckButtonsState(); });
}

void SettingsPanel::InitButtons() {
    SetUpButton(_btnSupport, "support", [] { InfoWindow::Of("404.", "Support page"); });
    SetUpButton(_btnLanguage, "cmnt_lang", [] { LanguageChangeWindow::Of(); });
    SetUpButton(_btnSave, "save_progress", [] { ChooseSocialWindow::Of(); });
    _btnChatOnOff->SetOnClick(this, &SettingsPanel::OnChatToggleClick);
    SetUpButton(_btnFindTeam, "find_team", [] { CommunitySearchWindow::Of(); });
    SetUpButton(_btnLeaveTeam, "leave_team", [] { CommunityConfirmWindow::AskAndLeave(); });
}

void SettingsPanel::ShowUid() {
    _copyUidButton->SetText(Utils::Localize("user_uid", Game::User->Uid()));
    _copyUidButton->SetOnClick(this, &SettingsPanel::CopyUID);
}

void SettingsPanel::CopyUID() {
    // Copies the bare id, without the localized text around it that the button shows.
    Device::SetClipboard(Game::User->Uid());
    FloatingText::SpawnFloatingText(_copyUidButton->Owner()->Position(),
                                    Game::Localize("copied_to_clipboard"),
                                    &Game::BaseTemplates->TemplateFloatingTextDark);
}

void SettingsPanel::UpdateValues() {
    // Takes a pointer to the member, so one helper serves all four flags. The setter looks up the
    // settings again at each switch and keeps no reference to a flag.
    const auto show = [](SettingsToggler* toggler, const char* caption,
                         UserSettings::Flag UserSettings::* flag) {
        toggler->Init(Game::Localize(caption), Game::User->Settings.Get()->*flag,
                      [flag](bool on) { Game::User->Settings.Get()->*flag = on; });
    };
    show(_toggleMusic, "music", &UserSettings::IsMusic);
    show(_toggleSound, "sound", &UserSettings::IsSound);
    show(_toggleHint, "hints", &UserSettings::IsHintsOn);
    show(_toggleNotify, "notify", &UserSettings::IsNotificationsOn);
}

void SettingsPanel::OnChatToggleClick() {
    // A reference, so that the negation below changes the setting itself and not a copy.
    UserSettings::Flag& isChatOn = Game::User->Settings->IsChatOn;
    isChatOn = !isChatOn;
    // Has to follow the change of the flag, so that the chat is updated with the new setting.
    Game::User->Community->Chat->UpdateState();
    CheckButtonsState();
}

void SettingsPanel::CheckButtonsState() {
    const bool isChatOn = Game::User->Settings->IsChatOn;
    _btnChatOnOff->SetText(Game::Localize(isChatOn ? "chat_on" : "chat_off"));
    // The button is grey while the chat is off. The second argument lets it answer taps even then,
    // and without it the player couldn't switch the chat on again.
    _btnChatOnOff->SetLock(!isChatOn, true);

    const bool hasTeam = Game::User->Community->HasCommunity();
    _btnFindTeam->Owner()->SetActive(hasTeam);
    _btnLeaveTeam->Owner()->SetActive(hasTeam);
}
