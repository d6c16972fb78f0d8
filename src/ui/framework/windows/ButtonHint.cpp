#include "ui/framework/windows/ButtonHint.h"

#include "ui/framework/controls/ButtonText.h"

COMPONENT_FIELDS(ButtonHint, FIELD(_button));

void ButtonHint::Show(const Object* target, const std::string& buttonText, std::function<void()> onClick,
                      bool hideOnClick, const std::function<bool()>& lockChecker, bool needTopPipka) {
    _needTopPipka = needTopPipka;
    Show();
    if (_button) {
        _button->SetText(buttonText);
        _button->SetOnClick(this, [this, onClick, hideOnClick] {
            if (onClick) onClick();
            if (hideOnClick) Hide();
        });
        _button->SetLock(lockChecker && !lockChecker(), false);
    }
    SetTarget(target);
}
