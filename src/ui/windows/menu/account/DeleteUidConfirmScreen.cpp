/*
 * Asks for a typed word before the account can be deleted. Each change of the input runs
 * OnInputChanged, which unlocks the confirm button only while UserData accepts the word. The check
 * and the deletion both take it from TypedWord, so they see the same form.
 */
#include "ui/windows/menu/account/DeleteUidConfirmScreen.h"

#include "config/Settings.h"
#include "core/GameLocalization.h"
#include "core/Utils.h"
#include "engine/data/Regex.h"
#include "engine/data/Unicode.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(DeleteUidConfirmScreen, FIELD(_title), FIELD(_text), FIELD(_inputField), FIELD(_btnConfirm),
                 FIELD(_btnCancel));

DeleteUidConfirmScreen* DeleteUidConfirmScreen::Of() {
    return Game::Windows->ScreenChange<DeleteUidConfirmScreen>(
        OtherWindows::Stay, [](DeleteUidConfirmScreen* window) { window->Init(); });
}

void DeleteUidConfirmScreen::Init() {
    _title->Set(Game::Localize("delete_uid"));
    _text->Set(Utils::Localize("delete_uid_desc",
                               Game::Settings->GetDeleteConfirmStringForLang(GameLocalization::Locale)));
    // Reads the word at the moment of the tap, not when the window opens.
    SetUpButton(_btnConfirm, "yes", this, [this] { Game::User->RemoveProfile(TypedWord()); });
    SetUpButton(_btnCancel, "no", this, &DeleteUidConfirmScreen::Close);
    _inputField->Changed.Add(this, [this](const std::string&) { OnInputChanged(); });
    // Sets the first state of the button, as Changed reports only later input.
    OnInputChanged();
}

std::string DeleteUidConfirmScreen::TypedWord() const {
    // Matches from the first to the last non-blank character and keeps blanks in between: "
    // Delete Me " becomes "delete me". The optional group lets a single character match too.
    static const Regex withoutBlanks(R"(\S(.*\S)?)"); // keyboards type several kinds of spaces
    const auto word = withoutBlanks.First(_inputField->Get());
    return word ? ToLower(word->Text()) : "";
}

void DeleteUidConfirmScreen::OnInputChanged() {
    _btnConfirm->SetLock(!UserData::ValidateConfirmString(TypedWord()));
}
