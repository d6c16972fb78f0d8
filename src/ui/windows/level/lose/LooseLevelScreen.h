#pragma once

#include "gameplay/level/GameStats.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/level/boosts/BoostsPanel.h"

class ButtonText;
class ColorableLevelFrame;
class GameBoostScroll;
class GameGoalView;
class Text;

/// The window after a lost or left level. Shows the goals, whether a life was lost, and boosters for another
/// try.
class LooseLevelScreen : public AbstractWindow {
    COMPONENT(LooseLevelScreen, AbstractWindow)
public:
    /// Calls `onRestart` when the player tries again, and `onCancel` when the window is closed instead. Calls
    /// neither after ForceClose.
    static LooseLevelScreen* Of(Keep<GameStats> stats, BoostsPanel::OnPlay onRestart, Callback<> onCancel);

    void ForceClose() override;

protected:
    void OnBeforeClose() override;

private:
    void Init();
    void ShowGoals();
    void Retry();

    Ref<ColorableLevelFrame> Frame;
    Ref<GameGoalView> _goalTemplate;
    Ref<Text> _title;
    Ref<BoostsPanel> _boostPanel;
    Ref<ButtonText> _btnContinue;
    Ref<GameBoostScroll> _boostScroll;
    Ref<Object> _bonusPanel, loseLife;

    Keep<GameStats> _stats;
    std::unique_ptr<GameGoal> _tableCloth;
    BoostsPanel::OnPlay _onRestart;
    Callback<> Cancel;
};
