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

/// A plate on the table cloth: one goal of the section, and how many are left.
class TableClothPlateView : public Component {
    COMPONENT(TableClothPlateView, Component)
public:
    enum class ShowType { Count = 0, Icons = 1, Both = 2, None = 3 };

    /// With `animate` the plate grows into view.
    void SetGoal(GameGoal* goal, bool animate = true);
    GameGoal* Goal() const { return _goal; }
    /// Rises and fades. Resolved when it is gone.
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

/// Lies under every section but the last, with the section's goals on plates. When they are reached it is
/// cleared, folded and put away among the level's own goals; only then does the board move on.
class TableClothView : public Component {
    COMPONENT(TableClothView, Component)
public:
    void Init(GridView* grid);
    /// Resolved when it is gone; without a target it goes without a flight. Rejected while it is going.
    Promise<> Collect(Ref<Object> target);
    bool IsCollecting() const { return _isCollecting; }
    /// Null when the section has no such goal, and once the plates are being cleared.
    TableClothPlateView* GetPlateByGoal(ChipType type) const;

private:
    Promise<> Fly(Vector3 end);

    Ref<Object> _cloth;
    Ref<Object> _targetsContainer;
    Template _targetTemplate;
    std::vector<Ref<TableClothPlateView>> _plates;
    float _width = 1; ///< in cells
    bool _isCollecting = false;
};
