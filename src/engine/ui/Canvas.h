#pragma once

#include "engine/draw/SubtreeStyle.h"

/// The ground that interface objects lie on. A canvas without another one above is a root: it covers the
/// whole screen, 1 canvas unit is 0.01 world units, and its origin is the view's centre.
///
/// A nested canvas gives its subtree a place of its own in the drawing order, and takes touches only with a
/// TouchReceiver beside it: without one they go on to what lies below.
class Canvas final : public SubtreeStyle {
    COMPONENT(Canvas, SubtreeStyle)

public:
    static constexpr float WorldUnits = 0.01f;

    /// For nested ones: whether layer and order count. Roots always have a place of their own.
    bool overrideSorting = false;
    SortingLayer layer = SortingLayer::Default;
    int order = 0;

    /// The place among all canvases, with overrideSorting switched on.
    void SetPlace(SortingLayer newLayer, int newOrder);

    bool IsRoot() const;
    /// The root canvas that an object lies on; null for objects of the world.
    static Canvas* RootOf(const Object* object);

    /// The size that the interface is drawn for, and the screen's pixels for one of its units.
    static Vector2 ReferenceSize();
    static float ScaleFactor();

    void Apply(Subtree& below) const override;
    void OnCreated() override;

private:
    void FitScreen();
};

/// Lets a nested canvas take touches.
class TouchReceiver final : public Component {
    COMPONENT(TouchReceiver, Component)
};
