#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class InputField;
class Text;

/// Deletes the account for good, once the player has typed the word for it. It stays open when that fails.
class DeleteUidConfirmScreen : public AbstractWindow {
    COMPONENT(DeleteUidConfirmScreen, AbstractWindow)
public:
    static DeleteUidConfirmScreen* Of();

private:
    void Init();
    /// In small letters, without the blanks around it.
    std::string TypedWord() const;
    void OnInputChanged();

    Ref<Text> _title, _text;
    Ref<InputField> _inputField;
    Ref<ButtonText> _btnConfirm, _btnCancel;
};
