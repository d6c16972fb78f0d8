#pragma once

#include "engine/core/Event.h"
#include "engine/time/Tween.h"
#include "ui/framework/controls/items/UIChipView.h"

class GameGoal;
class Text;

/// One goal of a level: its chip, how many are left, and a mark that shows whether the goal is reached. For
/// coins, it shows how many the player has collected, and no mark.
class GameGoalView : public UIChipView {
    COMPONENT(GameGoalView, UIChipView)
public:
    enum class ShowType { Count = 0, Icons = 1, Both = 2, None = 3 };

    /// Shows this goal, which must exist for as long as the view.
    void SetGoal(GameGoal* goal, bool animate = false);
    GameGoal* Goal() const { return _goal; }
    void SetValue();
    /// Notes that a collected chip is flying to this view. Except for coins, the view counts the chip only
    /// when it arrives.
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
