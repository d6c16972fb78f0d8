#pragma once

#include "ui/windows/level/win/AbstractWinScreen.h"

class AbstractAnimationController;
class ButtonText;
class Text;

/// The window after a bonus level. Shows a till full of coins for a jackpot, and otherwise a mouse.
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

    Ref<AbstractAnimationController> _currentMouse; ///< null for a jackpot
};
