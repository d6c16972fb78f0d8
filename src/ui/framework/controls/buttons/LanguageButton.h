#pragma once

#include "ui/framework/controls/buttons/ButtonCheckboxText.h"

/// One language to choose.
class LanguageButton : public ButtonCheckboxText {
    COMPONENT(LanguageButton, ButtonCheckboxText)
public:
    std::string Language; ///< its code
    void Init(const std::string& language);

protected:
    void OnChecked() override;

private:
    Ref<Image> _checked;
    Ref<Image> _unchecked;
};
