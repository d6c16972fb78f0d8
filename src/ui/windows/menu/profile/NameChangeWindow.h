#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class InputField;
class Text;

/// Lets the player change the name that other players see.
class NameChangeWindow : public AbstractWindow {
    COMPONENT(NameChangeWindow, AbstractWindow)
public:
    static NameChangeWindow* Of();

private:
    void Init();
    void Save();

    Ref<Text> _title;
    Ref<InputField> _fieldName;
    Ref<ButtonText> _btnSave, _btnCancel;

    std::string _shown; ///< the name when the window opened
};
