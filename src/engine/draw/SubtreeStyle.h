#pragma once

#include "engine/draw/Graphic.h"

class PixelRegion;

/// How a part of the tree is drawn, handed down from parent to child while the frame's list is made.
class Subtree {
public:
    float alpha = 1;

    /// Nothing of it is seen outside this rectangle of the object's own space.
    void Clip(const Object& object, const Rect& rect);
    /// Everything in it stands together at this place of the order.
    void PlaceGroup(const SortingPlace& place);
    /// The interface graphics in it stand at this place of the whole order, whatever groups are above.
    void PlaceCanvas(const SortingPlace& place);

private:
    friend class Renderer;
    const PixelRegion* _region = nullptr;
    int _group = 0;  ///< where world graphics go
    int _canvas = 0; ///< where interface graphics go
};

/// A component that changes how its object and all below it are drawn: groups that fade, masks, canvases,
/// sorting groups.
class SubtreeStyle : public Component {
    COMPONENT(SubtreeStyle, Component)

public:
    virtual void Apply(Subtree& below) const = 0;
};

/// Keeps a subtree together in the drawing order. An order above 0 switches it on; at 0 or less the graphics'
/// own places count.
class SortingGroup final : public SubtreeStyle {
    COMPONENT(SortingGroup, SubtreeStyle)

public:
    SortingLayer layer = SortingLayer::Default;
    int order = 1;

    void Apply(Subtree& below) const override;
};

/// A rectangle of the world that other graphics show only inside of, or only outside of; see
/// WorldGraphic::mask. Turned ones count with the upright rectangle around them.
class SpriteMask final : public Component {
    COMPONENT(SpriteMask, Component)

public:
    Vector2 size{0.9f, 0.9f};
    Vector2 center;
};
