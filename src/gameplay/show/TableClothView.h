#pragma once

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
    void SetGoal(GameGoal* goal);
    /// Rises and fades. Resolved when it is gone.
    Promise<> Collect();

private:
    void SetValue();

    Ref<SpriteRenderer> _icon;
    Ref<WorldText> _count;
    Ref<Object> _done;
    GameGoal* _goal = nullptr;
    int _wasValue = 0;
};

/// Lies under every section but the last, with the section's goals on plates. When they are reached it is
/// cleared, folded and put away among the level's own goals; only then does the board move on.
class TableClothView : public Component {
    COMPONENT(TableClothView, Component)
public:
    void Init(GridView* grid);
    /// Resolved when it is gone; without a target it goes at once.
    Promise<> Collect(Object* target);

private:
    Promise<> Fly(Vector3 end);

    Ref<Object> _cloth;
    Ref<Object> _targetsContainer;
    Template _targetTemplate;
    std::vector<Ref<TableClothPlateView>> _plates;
};
