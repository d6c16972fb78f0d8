#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;
class UserPassCafe;

/// Stamps the ticket that was just bought.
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
