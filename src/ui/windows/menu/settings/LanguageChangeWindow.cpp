/*
 * Shows one row per available language and ticks the current one. A tap on another row moves the
 * tick and then switches the locale.
 */
#include "ui/windows/menu/settings/LanguageChangeWindow.h"

#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/LanguageButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"

COMPONENT_FIELDS(LanguageChangeWindow, FIELD(_title), FIELD(_languageButtonTemplate));
// Runs during static initialisation and registers the opener under the window's name, so that the
// window can be opened by that name.
static const bool KNOWN = WindowsHolder::KnowOpener(
    "LanguageChangeWindow", []() -> AbstractWindow* { return LanguageChangeWindow::Of(); });

LanguageChangeWindow* LanguageChangeWindow::Of() {
    return Game::Windows->ScreenChange<LanguageChangeWindow>(
        OtherWindows::Stay, [](LanguageChangeWindow* window) { window->Init(); });
}

void LanguageChangeWindow::Init() {
    _title->Set(Game::Localize("cmnt_lang"));
    _rows.Fill(_languageButtonTemplate, GameLocalization::AvailableLangs,
               [this](LanguageButton* row, const std::string& code) {
                   row->Owner()->SetName(code);
                   row->Init(code);
                   row->SetChecked(code == GameLocalization::Locale);
                   row->SetOnClick(this, [this, row] { Choose(row); });
                   // The ticked row doesn't react to taps, because its language is already in use.
                   // The condition is a function, so it follows the tick when that moves.
                   row->AnswersOnlyWhile([row] { return !row->IsChecked(); });
               });
}

void LanguageChangeWindow::Choose(LanguageButton* chosen) {
    if (chosen->IsChecked()) return;
    // Leaves exactly the chosen row ticked, before the change of locale makes the game reload.
    for (LanguageButton* row : _rows) row->SetChecked(row == chosen);
    GameLocalization::SetLocale(chosen->Language);
}
