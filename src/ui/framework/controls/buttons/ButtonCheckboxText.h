#pragma once

#include "engine/draw/Picture.h"
#include "ui/framework/controls/buttons/ButtonText.h"

class Image;

/// A button that looks like a box to tick. A click changes nothing by itself: whoever owns it decides.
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
    Picture _checkedImage; ///< what the image shows in the template
    bool _inited = false;
    bool _isChecked = false;
};
