/*
 * Ties one window to one level and one play callback: both come in through the static `Of`, and
 * `_level` and `_onPlayClick` are the members of matching type. The private methods divide the
 * work into set-up, the separate panels, and the taps on info, play and close.
 */
#pragma once

#include "gameplay/level/GameGoal.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/level/boosts/BoostsPanel.h"

// Forward declarations do for classes that appear here just as arguments of Ref and Keep.
// BoostsPanel needs its full header, because its nested type `OnPlay` is used.
class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ColorableLevelFrame;
class GameBoostScroll;
class LevelData;
class RewardMultiplierPanel;
class TargetsPanel;
class Text;

/// Shows a level before it begins, and lets the player start it.
class StartLevelWindow : public AbstractWindow {
    COMPONENT(StartLevelWindow, AbstractWindow)
public:
    static StartLevelWindow* Of(Keep<LevelData> level, BoostsPanel::OnPlay onPlayClick);

    // --- Parts of the window that tutorials can use ---
    Ref<ColorableLevelFrame> Frame;
    Ref<BoostsPanel> BoostPanel;
    Ref<ButtonText> BtnPlay;
    Ref<BasicButton> BtnInfo, BtnClose;
    Ref<Object> MouseBonusPanel;

protected:
    void OnBeforeClose() override;

private:
    void Init();
    void ShowMiddlePanel();
    void ShowGoals();
    void ShowMouseBonus();
    void CheckEvents();
    void OnInfoClick();
    void OnPlayClick();
    void OnCloseClick();
    void Report(const char* button) const;

    Ref<Text> _title, _mouseBonusNotAvailableText;
    Ref<GameBoostScroll> BoostScroll;
    Ref<RewardMultiplierPanel> _bonusMultiplierPanel;
    Ref<TargetsPanel> _targetsPanel;
    Ref<AbstractAnimationController> _mouse;
    Ref<Object> _noBonusIcon, BonusLevelPanel, _mouseBonusNotAvailable, _racePanels;
    Ref<BasicButton> BtnInfoInNotAvailable;
    float _noBonusFadeDuration = 1;

    Keep<LevelData> _level;
    std::vector<std::unique_ptr<GameGoal>> _goals;
    BoostsPanel::OnPlay _onPlayClick;
};
