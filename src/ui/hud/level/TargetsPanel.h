#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/OrderedMap.h"
#include "engine/time/Tween.h"
#include "ui/framework/controls/items/GameGoalView.h"
#include "ui/framework/controls/lists/PrototypeList.h"

class CanvasGroup;
class Image;
class Slider;

/// The goals of a level, above the board and in the start window. In a level of several sections, the panel
/// above the board shows a folded table cloth until the last section begins.
class TargetsPanel : public Component {
    COMPONENT(TargetsPanel, Component)

public:
    /// The picture of a folded table cloth. Null in the start window.
    Ref<CanvasGroup> ClothTarget;

    void Init(const std::vector<GameGoal*>& goals, int gridIndex);
    GameGoalView* GetViewByGoal(ChipType chipType) const;
    /// Removes all goals from the panel, and hides the folded table cloth.
    void OnLevelChanged();

    /// Lets a picture of the chip fly from `from` to its goal, if the goal has just counted such a chip.
    /// False if nothing flies.
    bool FlyToGoal(ChipType kind, Vector3 from);

    void OnLateUpdate() override;

private:
    void ShowClothDone();

    Ref<CanvasGroup> _content;
    Ref<GameGoalView> _viewTemplate;
    Ref<Image> _clothDone;
    PrototypeList<GameGoalView> _currentGoals;
    OrderedMap<ChipType, int> _seenCounts; ///< chips counted before this frame, or sent to the goal during it
    Tween _clothShow;
};

/// A progress bar with a text, between two pictures.
class TargetProgressPanel : public Component {
    COMPONENT(TargetProgressPanel, Component)

public:
    Ref<Image> IconLeft, IconRight;
    Ref<::Slider> Slider;
    Ref<Text> ProgressText;
};
