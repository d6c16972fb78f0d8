/*
 * Opens message windows and gives them their buttons. Of has the controller open the window and
 * fills it through InitEmpty; the caller then chains AddButton calls and ends with
 * FinishAddingButtons. OfError and OfSecondGameCopy take this path and add their own rules for
 * closing, while the other two helpers go through Screens::ShowInfo.
 */
#include "ui/framework/windows/InfoWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "engine/data/Folders.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowCloser.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(InfoWindow, FIELD(buttonPlace), FIELD(titleText), FIELD(mainText), FIELD(closer));

InfoWindow* InfoWindow::Of(const std::string& title, const std::string& main, bool canClose,
                           OtherWindows others, const Json::Map& addLogParams) {
    if (!Game::Windows) return nullptr;
    return Game::Windows->ScreenChange<InfoWindow>(
        others, [&](InfoWindow* window) { window->InitEmpty(title, main, canClose); }, addLogParams);
}

// canClose only shows or hides the cross. CanClose and CanCloseByBackButton stay as they are, so a
// caller that wants to bar the back key must set them itself, as OfError does.
void InfoWindow::InitEmpty(const std::string& title, const std::string& main, bool canClose) {
    _title = title;
    if (titleText) titleText->Set(title);
    if (mainText) mainText->Set(main);
    if (closer) closer->Owner()->SetActive(canClose);
}

// With the title "Hello" this gives "InfoWindow Hello". Before InitEmpty has run, _title is empty
// and the plain class name is returned.
std::string InfoWindow::ClassName() const {
    return _title.empty() ? "InfoWindow" : "InfoWindow " + _title;
}

// Returns the window even if the button can't be created, so calls can be chained without a check.
InfoWindow* InfoWindow::AddButton(ButtonTemplate type, const std::string& text, const Item* itemIcon,
                                  Callback<> onClick, bool isEnabled) {
    BasicButton* button = ButtonsDictionary::Shared().InstantiateButton(
        type, text, itemIcon ? itemIcon->IconPath() : std::string(), buttonPlace);
    if (!button) {
        // If a button can't be created, the player must be able to close the window in another way.
        CanClose = true;
        CanCloseByBackButton = true;
        if (closer) closer->Owner()->SetActive(true);
        return this;
    }
    button->onClick().Add(this, [this, onClick] {
        Close();
        if (onClick) onClick();
    });
    button->SetEnabled(isEnabled);
    return this;
}

// To be called after the last AddButton, so that one rebuild arranges all the buttons.
InfoWindow* InfoWindow::FinishAddingButtons() {
    if (buttonPlace) Layouts::RebuildNow(buttonPlace);
    return this;
}

void InfoWindow::OfError(const std::string& key, const std::string& message, Callback<> callback,
                         const Json::Map& addLogParams) {
    // An error may come before the texts are loaded. The title and the button then use fixed
    // English words, and the text comes from `message`. Otherwise, the key "login" would lead to
    // "login_title" and "login_desc".
    const bool hasTexts = Game::Localization && Game::Localization->LocalizationLoaded.IsResolved();
    const std::string title = hasTexts ? Game::Localize(key + "_title") : "Error";
    std::string main = hasTexts ? Game::Localize(key + "_desc") : PlainText(message);
    if (main.empty()) main = "Server error!";

    InfoWindow* window = nullptr;
    const auto open = [&] { return window = Of(title, main, false, OtherWindows::Minimize, addLogParams); };
    WindowsController::OpenAlone(CONNECTION_ERROR_WIN_LOCK, open, std::move(callback));
    // Still null if `open` wasn't called or the window was refused; there is nothing to set up
    // then.
    if (!window) return;
    window->SetAdditionalLogParams({{"key", key}});
    // Both flags must be cleared before AddButton. If the button can't be created, AddButton sets
    // them again and shows the cross; clearing them afterwards would leave the player without a
    // way out.
    window->CanClose = false;
    window->CanCloseByBackButton = false;
    window->AddButton(ButtonTemplate::GreenSquareButtonWithText, hasTexts ? Game::Localize("ok") : "Ok",
                      nullptr, {window, [window] {
                                    // AddButton's own handler calls Close first, while CanClose is
                                    // still false. This callback runs after that, lifts the ban
                                    // and closes the window.
                                    window->CanClose = true;
                                    window->Close();
                                }});
    window->FinishAddingButtons();
}

void InfoScreenExtensions::OfNoFreeSpace() {
    Screens::ShowInfo(Game::Localize("attention"), Game::Localize("no_free_space"), Game::Localize("ok"));
}

void InfoScreenExtensions::OfClosedFolder() {
    Screens::ShowInfo(Game::Localize("attention"), Utils::Localize("save_refused", Folders::Persistent()),
                      Game::Localize("ok"));
}

void InfoScreenExtensions::OfSecondGameCopy() {
    InfoWindow* window = InfoWindow::Of(Game::Localize("attention"), Game::Localize("second_game_copy"),
                                        false, OtherWindows::Close);
    if (window)
        window->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("ok"))
            ->FinishAddingButtons();
    // Quitting depends on the window's closing and not on the button, so leaving by the back key
    // ends the program as well.
    AbstractWindow::WhenClosed(window).Then([] { Game::Quit(); });
}
