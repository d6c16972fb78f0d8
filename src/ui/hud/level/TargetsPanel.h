#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/OrderedMap.h"
#include "engine/time/Tween.h"
#include "ui/framework/controls/items/GameGoalView.h"
#include "ui/framework/controls/lists/PrototypeList.h"

class CanvasGroup;
class Image;
class Slider;

/// The goals of a level, over the board and in the start window. Those of upper sections lie on their cloths;
/// meanwhile a folded cloth stands here.
class TargetsPanel : public Component {
    COMPONENT(TargetsPanel, Component)

public:
    /// May be missing.
    Ref<CanvasGroup> ClothTarget;

    void Init(const std::vector<GameGoal*>& goals, int gridIndex);
    GameGoalView* GetViewByGoal(ChipType chipType) const;
    /// Forgets the goals, which go with their level.
    void OnLevelChanged();

    /// Sends a chip from there to its goal, if one was just counted; the number follows when it arrives.
    bool FlyToGoal(ChipType kind, Vector3 from);

    void OnLateUpdate() override;

private:
    void ShowClothDone();

    Ref<CanvasGroup> _content;
    Ref<GameGoalView> _viewTemplate;
    Ref<Image> _clothDone;
    PrototypeList<GameGoalView> _currentGoals;
    OrderedMap<ChipType, int> _seenCounts; ///< what is counted beyond them may still fly
    Tween _clothShow;
};

/// A bar between two pictures; whoever shows it fills it.
class TargetProgressPanel : public Component {
    COMPONENT(TargetProgressPanel, Component)

public:
    Ref<Image> IconLeft, IconRight;
    Ref<::Slider> Slider;
    Ref<Text> ProgressText;
};
