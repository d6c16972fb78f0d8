/*
 * Shows the device's saved game next to that of a social account and returns the one picked. Init
 * fills two panels of the same type, each with its own click handler. The device's game is
 * accepted at once, while the other one goes through a second question in AskAgain. Choose stores
 * the result and closes, which lets the waiting Of read it.
 */
#include "ui/windows/menu/account/ChooseSnProfileWindow.h"

#include "core/TextFormatting.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/profile/ForeignText.h"

COMPONENT_FIELDS(ChooseSnProfilePanelItem, FIELD(_device), FIELD(_session), FIELD(_playerName), FIELD(_level),
                 FIELD(_avatar), FIELD(_chooseButton));
COMPONENT_FIELDS(ChooseSnProfileWindow, FIELD(_title), FIELD(_currentSessionPanel), FIELD(_fbSessionPanel));

void ChooseSnProfilePanelItem::Init(const std::string& deviceText, const std::string& sessionText,
                                    const std::string& playerName, const std::string& playerAvatarUrl,
                                    int playerLevel, Callback<> onClick) {
    _device->Set(deviceText);
    _session->Set(sessionText);
    ForeignText::Show(_playerName, playerName);
    _level->Set(std::to_string(playerLevel));
    IconPlacer::LoadAvatar(_avatar, playerAvatarUrl);
    SetUpButton(_chooseButton, "choose", this, std::move(onClick));
}

Promise<ChooseSnProfileWindow::Choice>
ChooseSnProfileWindow::Of(const GetSNUserInfoOperation::Response& saved) {
    // Keep holds on to the window across the wait, since _choice is read after it has closed.
    const Keep<ChooseSnProfileWindow> window = Game::Windows->ScreenChange<ChooseSnProfileWindow>(
        OtherWindows::Close, [&](ChooseSnProfileWindow* w) { w->Init(saved); });
    co_await WhenClosed(window);
    // None stands both for a window that couldn't be opened and for one closed without a choice.
    co_return window ? window->_choice : Choice::None;
}

void ChooseSnProfileWindow::Init(const GetSNUserInfoOperation::Response& saved) {
    _title->Set(Game::Localize("choose_sn_profile_title"));
    _currentSessionPanel->Init(Game::Localize("ch_title_0"), Game::Localize("ch_desc_0"), Game::User->Name(),
                               "", Game::User->Level(), {this, [this] { Choose(Choice::Device); }});
    // The last visit can lie ahead of the present time if clocks differ: with 1000 now and 1010
    // saved, the difference of -10 becomes 0 rather than a negative duration.
    const std::int64_t away = std::max<std::int64_t>(0, GameTime::Now() - saved.LastOnline);
    _fbSessionPanel->Init(Game::Localize("ch_title_1"),
                          Game::Localize("ch_desc_1") + TextFormatting::GetCharNumericTime(away, false, 2),
                          saved.FirstName, saved.Avatar, saved.Level,
                          {this, &ChooseSnProfileWindow::AskAgain});
}

void ChooseSnProfileWindow::AskAgain() {
    // Without a question window nothing happens, and the player can press the button again. "No"
    // has no handler here, so the choice stays open, and only "yes" picks the saved game.
    if (auto* question = InfoWindow::Of(Game::Localize("attention"), Game::Localize("change_profile_desc")))
        question->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("no"))
            ->AddButton(ButtonTemplate::RedSquareButtonWithText, Game::Localize("yes"), nullptr,
                        {this, [this] { Choose(Choice::Saved); }})
            ->FinishAddingButtons();
}

void ChooseSnProfileWindow::Choose(Choice choice) {
    // Must come before Close, as Of returns this value once the window has closed.
    _choice = choice;
    Close();
}
