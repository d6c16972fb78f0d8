#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Image;
class Text;

/// Asks a question that is answered by yes or no.
class ConfirmScreen : public AbstractWindow {
    COMPONENT(ConfirmScreen, AbstractWindow)
public:
    static constexpr const char* DEFAULT_TEXT_CONFIRM = "yes";
    static constexpr const char* DEFAULT_TEXT_CANCEL = "no";

    /// True only for a press on "yes"; false also when the window may not open.
    static Promise<bool> Of(const std::string& title, const std::string& text, const std::string& icon = "",
                            const std::string& textConfirm = DEFAULT_TEXT_CONFIRM,
                            const std::string& textCancel = DEFAULT_TEXT_CANCEL);

    bool Result = false;

    /// Texts of buttons are shown as they are; the usual "yes" and "no" in the player's language.
    virtual void Init(const std::string& title, const std::string& text, const std::string& icon,
                      const std::string& textConfirm, const std::string& textCancel);

protected:
    /// The answer of a window that somebody opened, or false without one.
    static Promise<bool> AnswerOf(ConfirmScreen* window);

    Ref<Text> _title;
    Ref<Text> _text;
    Ref<Image> _icon;
    Ref<ButtonText> _btnConfirm;
    Ref<ButtonText> _btnCancel;
};
