#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Image;
class Text;

/// Asks the player a question that can be answered by "yes" or "no".
class ConfirmScreen : public AbstractWindow {
    COMPONENT(ConfirmScreen, AbstractWindow)
public:
    static constexpr const char* DEFAULT_TEXT_CONFIRM = "yes";
    static constexpr const char* DEFAULT_TEXT_CANCEL = "no";

    /// Opens the window. Resolved with true if the player presses "yes", and with false in all other cases.
    static Promise<bool> Of(const std::string& title, const std::string& text, const std::string& icon = "",
                            const std::string& textConfirm = DEFAULT_TEXT_CONFIRM,
                            const std::string& textCancel = DEFAULT_TEXT_CANCEL);

    bool Result = false;

    /// Sets the window's texts. The buttons' texts are shown as they are; only their default values "yes" and
    /// "no" are translated.
    virtual void Init(const std::string& title, const std::string& text, const std::string& icon,
                      const std::string& textConfirm, const std::string& textCancel);

protected:
    /// Resolved with the player's answer when the window closes, or at once with false if `window` is null.
    static Promise<bool> AnswerOf(ConfirmScreen* window);

    Ref<Text> _title;
    Ref<Text> _text;
    Ref<Image> _icon;
    Ref<ButtonText> _btnConfirm;
    Ref<ButtonText> _btnCancel;
};
