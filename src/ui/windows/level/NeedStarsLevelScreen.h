#pragma once

#include "core/OtherWindows.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class ButtonText;
class Text;

/// Tells the player that stars are won in levels, and offers to start the next level. Opened by a tap on the
/// star counter while something is left to rebuild, and by a tap on a task for which the player has too few
/// stars.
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
