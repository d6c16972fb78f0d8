#pragma once

#include "ui/windows/level/win/AbstractWinScreen.h"

class AbstractAnimationController;
class ButtonText;
class Text;

/// The takings of a bonus level: a chest of coins when every cash box was opened, and otherwise the mouse,
/// who has counted them.
class WinLevelBonusScreen : public AbstractWinScreen {
    COMPONENT(WinLevelBonusScreen, AbstractWinScreen)
public:
    static WinLevelBonusScreen* Of(const BaseApiResponse& resp, Keep<GameStats> stats,
                                   Callback<> onContinueClick, Callback<Promise<>()> beforeClose = {});

protected:
    void OpenAnimation() override;
    Promise<> CloseAnimation() override;

private:
    void Init();
    void CustomizeWindow(int opened, int all);

    Ref<Text> _title, _jackpotTitle, _cashBoxTitle, _coinsCount, _mouseBonusText;
    Ref<ButtonText> _btnContinue;
    Ref<Object> _mouseBonusPanel;
    Ref<AbstractAnimationController> _chestAnim, _mouseHaveRewardAnim, _mouseLoseAnim, _mouseCashbox;

    Ref<AbstractAnimationController> _currentMouse; ///< none for the jackpot
};
