#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class InputField;
class Text;

/// Deletes the player's account for good, after the player has typed a certain word as confirmation.
class DeleteUidConfirmScreen : public AbstractWindow {
    COMPONENT(DeleteUidConfirmScreen, AbstractWindow)
public:
    static DeleteUidConfirmScreen* Of();

private:
    void Init();
    /// The word that the player has typed, in lower case and without the spaces around it.
    std::string TypedWord() const;
    void OnInputChanged();

    Ref<Text> _title, _text;
    Ref<InputField> _inputField;
    Ref<ButtonText> _btnConfirm, _btnCancel;
};
