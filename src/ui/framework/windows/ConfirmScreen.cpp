/*
 * Opens a yes-or-no window and turns the way it closes into a Promise<bool>. Of has the window
 * filled by Init; AnswerOf then waits for ClosePromise and reads Result. The two buttons store
 * their answer in Result and close the window, while a close by other means leaves Result at its
 * initial false.
 */
#include "ui/framework/windows/ConfirmScreen.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(ConfirmScreen, FIELD(_title), FIELD(_text), FIELD(_icon).Optional(), FIELD(_btnConfirm),
                 FIELD(_btnCancel));

Promise<bool> ConfirmScreen::Of(const std::string& title, const std::string& text, const std::string& icon,
                                const std::string& textConfirm, const std::string& textCancel) {
    if (!Game::Windows) return AnswerOf(nullptr);
    return AnswerOf(
        Game::Windows->ScreenChange<ConfirmScreen>(OtherWindows::Stay, [&](ConfirmScreen* window) {
            window->Init(title, text, icon, textConfirm, textCancel);
        }));
}

Promise<bool> ConfirmScreen::AnswerOf(ConfirmScreen* window) {
    if (!window) return Promise<bool>::Resolved(false);
    return window->ClosePromise.Then(window, [window] { return window->Result; });
}

void ConfirmScreen::Init(const std::string& title, const std::string& text, const std::string& icon,
                         const std::string& textConfirm, const std::string& textCancel) {
    if (_title) _title->Set(title);
    if (_text) _text->Set(text);
    if (_icon) {
        _icon->Owner()->SetActive(!icon.empty());
        if (!icon.empty()) IconPlacer::LoadFromAssets(_icon.Get(), icon);
    }
    const auto setUp = [this](const Ref<ButtonText>& button, const std::string& label, const char* usual,
                              bool answer) {
        if (!button) return;
        // The label is compared by content, and only with this button's own default. An explicit
        // "yes" on the confirm button is therefore translated too, but "no" on the same button is
        // shown as it is.
        button->SetText(label == usual ? Game::Localize(label) : label);
        button->SetOnClick(this, [this, answer] {
            // Must be set before Close, because the continuation in AnswerOf reads Result once
            // ClosePromise is resolved.
            Result = answer;
            Close();
        });
    };
    setUp(_btnConfirm, textConfirm, DEFAULT_TEXT_CONFIRM, true);
    setUp(_btnCancel, textCancel, DEFAULT_TEXT_CANCEL, false);
}
