#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;
class UserPassCafe;

/// Confirms that the player has bought the premium café pass: the ticket gets a check mark.
class PassCafeActivatedWindow final : public AbstractWindow {
    COMPONENT(PassCafeActivatedWindow, AbstractWindow)

public:
    static PassCafeActivatedWindow* Of(const UserPassCafe* pass);

private:
    void Init(const UserPassCafe& pass);
    void OnShow() override;

    Ref<Text> _title;
    Ref<ButtonText> _button;
    Ref<Object> _checkMark;
    float _animationDuration = 0.5f;
};
