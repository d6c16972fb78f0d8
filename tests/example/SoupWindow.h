#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;
class UserSoup;

/// Shows how many bowls of soup the player has given away. Its buttons give more.
class SoupWindow : public AbstractWindow {
    COMPONENT(SoupWindow, AbstractWindow)
public:
    static SoupWindow* Of(UserSoup* soup);

private:
    void Init(UserSoup* soup);

    Ref<Text> _title, _given;
    Ref<ButtonText> _btnOne, _btnFive;
};
