/*
 * Swaps a button's picture between the checked one, taken from the template, and the unchecked
 * one.
 */
#include "ui/framework/controls/buttons/ButtonCheckboxText.h"

#include "engine/ui/Image.h"

COMPONENT_FIELDS(ButtonCheckboxText, FIELD(_buttonImage).Optional(), FIELD(_uncheckedImage));

void ButtonCheckboxText::OnAwake() {
    // Must come before `OnChecked`, which replaces this picture while the box is unchecked.
    if (_buttonImage) _checkedImage = _buttonImage->GetPicture();
    OnChecked();
    _inited = true;
}

void ButtonCheckboxText::SetChecked(bool isChecked) {
    if (_inited && _isChecked == isChecked) return;
    _isChecked = isChecked;
    OnChecked();
}

void ButtonCheckboxText::OnChecked() {
    if (_buttonImage) _buttonImage->SetPicture(_isChecked ? _checkedImage : _uncheckedImage);
}
