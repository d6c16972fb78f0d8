#pragma once

#include "ui/framework/controls/buttons/ButtonCheckboxText.h"

/// A row in the list of languages. A tap on it selects its language.
class LanguageButton : public ButtonCheckboxText {
    COMPONENT(LanguageButton, ButtonCheckboxText)
public:
    std::string Language; ///< the language's code, such as "en"
    void Init(const std::string& language);

protected:
    void OnChecked() override;

private:
    Ref<Image> _checked;
    Ref<Image> _unchecked;
};
