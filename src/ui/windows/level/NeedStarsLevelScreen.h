#pragma once

#include "core/OtherWindows.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class ButtonText;
class Text;

/// Tells the player that stars are won in levels, and offers to start the next level.
class NeedStarsLevelScreen : public AbstractWindow {
    COMPONENT(NeedStarsLevelScreen, AbstractWindow)
public:
    static NeedStarsLevelScreen* Of(OtherWindows others);

private:
    void Init();
    void CloseBy(const std::string& button);
    void Continue();

    Ref<Text> _title;
    Ref<Text> _desc;
    Ref<ButtonText> _btnContinue;
    Ref<BasicButton> _btnClose;
};
