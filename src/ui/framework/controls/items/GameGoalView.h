#pragma once

#include "engine/core/Event.h"
#include "engine/time/Tween.h"
#include "ui/framework/controls/items/UIChipView.h"

class GameGoal;
class Text;

/// One goal of a level: its chip, how many are left, and a mark when it is reached or missed.
class GameGoalView : public UIChipView {
    COMPONENT(GameGoalView, UIChipView)
public:
    enum class ShowType { Count = 0, Icons = 1, Both = 2, None = 3 };

    /// Shows this goal. The view keeps the pointer, so the goal must exist for as long as the view.
    void SetGoal(GameGoal* goal, bool animate = false);
    GameGoal* Goal() const { return _goal; }
    void SetValue();
    /// Notes that a collected chip is flying to this view. The displayed number changes only when the chip
    /// arrives, but a number of coins changes at once.
    void OnChipLeft();
    void OnChipArrived();

    void OnDestroyed() override { _observer.End(); }

private:
    void ShowDone();

    ShowType _type = ShowType::Both;
    Ref<Text> _count;
    Ref<Object> _done;
    Ref<Object> _fail;
    GameGoal* _goal = nullptr;
    Subscription _observer;
    int _wasValue = 0;
    int _flying = 0;
    Tween _bounce;
};
ENUM_NAMES(GameGoalView::ShowType, ENUM_NAME(Count), ENUM_NAME(Icons), ENUM_NAME(Both), ENUM_NAME(None));
