/*
 * Lets the player edit the first name while the other windows stay open. The Save button and
 * submitting the field both end in Save, which changes the local profile first, then sends the
 * name in a request and closes without waiting for the answer.
 */
#include "ui/windows/menu/profile/NameChangeWindow.h"

#include "engine/data/Unicode.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "net/IServiceProvider.h"
#include "net/operations/UserOperations.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(NameChangeWindow, FIELD(_title), FIELD(_fieldName), FIELD(_btnSave), FIELD(_btnCancel));

NameChangeWindow* NameChangeWindow::Of() {
    return Game::Windows->ScreenChange<NameChangeWindow>(OtherWindows::Stay,
                                                         [](NameChangeWindow* window) { window->Init(); });
}

void NameChangeWindow::Init() {
    _title->Set(Game::Localize("change_name"));
    _fieldName->SetSilently(_shown = Game::User->FirstName());
    _fieldName->MarkAll();
    _fieldName->Submitted.Add(this, [this](const std::string&) { Save(); });
    SetUpButton(_btnSave, "save", this, &NameChangeWindow::Save);
    SetUpButton(_btnCancel, "cancel", this, &NameChangeWindow::Close);
}

void NameChangeWindow::Save() {
    const std::string name = _fieldName->Get();
    // A blank or unchanged name is dropped without a message, and the window still closes.
    if (!IsBlank(name) && name != _shown) {
        Game::User->SetFirstName(name);
        Game::ServiceProvider->MultiRequest(UserNameOperation({.FirstName = name}));
    }
    Close();
}
