#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Promise.h"
#include "engine/data/Template.h"
#include "engine/draw/Picture.h"

#include <vector>

class GameGoal;
class GridView;
class SpriteRenderer;
class WorldText;

/// A plate on a table cloth. It shows one goal of the section.
class TableClothPlateView : public Component {
    COMPONENT(TableClothPlateView, Component)
public:
    enum class ShowType { Count = 0, Icons = 1, Both = 2, None = 3 };

    /// Shows this goal on the plate. With `animate`, the plate grows from nothing to its full size.
    void SetGoal(GameGoal* goal, bool animate = true);
    GameGoal* Goal() const { return _goal; }
    /// Lets the plate rise and fade out. Resolved when it is destroyed.
    Promise<> Collect();

private:
    void SetValue();

    Ref<SpriteRenderer> _icon;
    Ref<WorldText> _count;
    Ref<Object> _done, _fail;
    ShowType _type = ShowType::Both;
    GameGoal* _goal = nullptr;
    Subscription _observer;
    int _wasValue = 0;
};
ENUM_NAMES(TableClothPlateView::ShowType, ENUM_NAME(Count), ENUM_NAME(Icons), ENUM_NAME(Both),
           ENUM_NAME(None));

/// A table cloth below each section except the last, with the section's goals on plates. When the goals are
/// reached, the cloth flies away, and then the next section comes.
class TableClothView : public Component {
    COMPONENT(TableClothView, Component)
public:
    void Init(GridView* grid);
    /// Clears the cloth and lets it fly to the target. Without a target, the cloth disappears where it is.
    /// Resolved when the cloth is destroyed, rejected if it is already being cleared.
    Promise<> Collect(Ref<Object> target);
    bool IsCollecting() const { return _isCollecting; }
    /// The plate of the goal that asks for this kind of chip. Null if the section has no such goal, or if the
    /// plates are already being cleared.
    TableClothPlateView* GetPlateByGoal(ChipType type) const;

private:
    Promise<> Fly(Vector3 end);

    Ref<Object> _cloth;
    Ref<Object> _targetsContainer;
    Template _targetTemplate;
    std::vector<Ref<TableClothPlateView>> _plates;
    float _width = 1; ///< width of the cloth, in cells
    bool _isCollecting = false;
};
