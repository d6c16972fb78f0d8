#pragma once

#include "engine/draw/Graphic.h"

class PixelRegion;

/// How an object and everything below it in the tree are drawn: opacity, clipping and drawing order. The
/// renderer hands a copy from parent to child.
class Subtree {
public:
    float alpha = 1;

    /// Clips the subtree to this rectangle of the object's local coordinates. Canvases with an order of their
    /// own can still show outside it.
    void Clip(const Object& object, const Rect& rect);
    /// Draws the subtree's world graphics together, like a single graphic at this position of the drawing
    /// order.
    void PlaceGroup(const SortingPlace& place);
    /// Draws the subtree's interface graphics at this position of the whole drawing order, even if the
    /// subtree lies in a sorting group.
    void PlaceCanvas(const SortingPlace& place);

private:
    friend class Renderer;
    const PixelRegion* _region = nullptr;
    int _group = 0;  ///< number of the renderer's group for the subtree's world graphics
    int _canvas = 0; ///< number of the group in which the renderer collects interface graphics
};

/// Base class of components that change how their object and everything below it are drawn, such as RectMask.
class SubtreeStyle : public Component {
    COMPONENT(SubtreeStyle, Component)

public:
    virtual void Apply(Subtree& below) const = 0;
};

/// Draws the world graphics of its object and everything below it together, at one position of the drawing
/// order. Works only while `order` is above 0; otherwise each graphic keeps its own position.
class SortingGroup final : public SubtreeStyle {
    COMPONENT(SortingGroup, SubtreeStyle)

public:
    SortingLayer layer = SortingLayer::Default;
    int order = 1;

    void Apply(Subtree& below) const override;
};

/// A rectangle in the world. Graphics whose `WorldGraphic::mask` is set show only inside such rectangles, or
/// only outside. A rotated mask counts as the upright rectangle around it.
class SpriteMask final : public Component {
    COMPONENT(SpriteMask, Component)

public:
    Vector2 size{0.9f, 0.9f};
    Vector2 center;
};
