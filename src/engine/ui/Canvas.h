#pragma once

#include "engine/draw/SubtreeStyle.h"

/// Holds interface objects. A canvas without another one above it is a root canvas: it covers the whole
/// screen, and 1 canvas unit is 0.01 world units.
///
/// A canvas below another one can give its objects a position of their own in the drawing order. Its objects
/// only get touches if the canvas's object has a TouchReceiver, too.
class Canvas final : public SubtreeStyle {
    COMPONENT(Canvas, SubtreeStyle)

public:
    static constexpr float WorldUnits = 0.01f;

    /// True if a canvas below another one uses its own `layer` and `order`. A root canvas always does.
    bool overrideSorting = false;
    SortingLayer layer = SortingLayer::Default;
    int order = 0;

    /// Sets the canvas's position in the drawing order, and switches `overrideSorting` on.
    void SetPlace(SortingLayer newLayer, int newOrder);

    bool IsRoot() const;
    /// The root canvas that an object belongs to; null if there is none.
    static Canvas* RootOf(const Object* object);

    /// The screen size for which the interface is drawn, in canvas units. ScaleFactor gives the screen's
    /// pixels for one unit.
    static Vector2 ReferenceSize();
    static float ScaleFactor();

    void Apply(Subtree& below) const override;
    void OnCreated() override;

private:
    void FitScreen();
};

/// Lets the objects of a canvas get touches. A root canvas doesn't need this component.
class TouchReceiver final : public Component {
    COMPONENT(TouchReceiver, Component)
};
