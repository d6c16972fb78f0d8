#pragma once

#include "engine/draw/Picture.h"
#include "ui/framework/controls/buttons/ButtonText.h"

class Image;

/// A button that looks like a check box. A click doesn't check it by itself: the owner's listener calls
/// `SetChecked`.
class ButtonCheckboxText : public ButtonText {
    COMPONENT(ButtonCheckboxText, ButtonText)
public:
    bool IsChecked() const { return _isChecked; }
    void SetChecked(bool isChecked);

protected:
    void OnAwake() override;
    virtual void OnChecked();

private:
    Ref<Image> _buttonImage;
    Picture _uncheckedImage;
    Picture _checkedImage; ///< the picture of `_buttonImage` in the template, shown while the box is checked
    bool _inited = false;
    bool _isChecked = false;
};
