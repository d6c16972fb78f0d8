#pragma once

#include "gameplay/level/GameStats.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/level/boosts/BoostsPanel.h"

class ButtonText;
class ColorableLevelFrame;
class GameBoostScroll;
class GameGoalView;
class Text;

/// After a level that was lost or left: what was missing, what it has cost, and boosters for another try.
class LooseLevelScreen : public AbstractWindow {
    COMPONENT(LooseLevelScreen, AbstractWindow)
public:
    /// One of the two is called, once; neither when the game loads anew.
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
