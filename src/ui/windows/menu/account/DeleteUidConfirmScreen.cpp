#include "ui/windows/menu/account/DeleteUidConfirmScreen.h"

#include "config/Settings.h"
#include "core/GameLocalization.h"
#include "core/Utils.h"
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
        false, [](DeleteUidConfirmScreen* window) { window->Init(); }, false);
}

void DeleteUidConfirmScreen::Init() {
    _title->Set(Game::Localize("delete_uid"));
    _text->Set(Utils::Localize("delete_uid_desc",
                               Game::Settings->GetDeleteConfirmStringForLang(GameLocalization::Locale)));
    SetUpButton(_btnConfirm, "yes", this, [this] { Game::User->RemoveProfile(TypedWord()); });
    SetUpButton(_btnCancel, "no", this, &DeleteUidConfirmScreen::Close);
    _inputField->Changed.Add(this, [this](const std::string&) { OnInputChanged(); });
    OnInputChanged();
}

std::string DeleteUidConfirmScreen::TypedWord() const {
    constexpr const char* Blanks = " \t";
    const std::string& text = _inputField->Get();
    const std::size_t first = text.find_first_not_of(Blanks);
    return first == text.npos ? "" : ToLower(text.substr(first, text.find_last_not_of(Blanks) + 1 - first));
}

void DeleteUidConfirmScreen::OnInputChanged() {
    _btnConfirm->SetLock(!UserData::ValidateConfirmString(TypedWord()));
}
