#pragma once

#include "engine/ui/LayoutTypes.h"

class Object;

/// Computes the positions and sizes that layout groups and SizeFitters give to interface objects. Code that
/// changes something on which a layout depends marks the object. In each frame, before drawing, all marked
/// objects are laid out again.
///
/// Widths are computed before heights, because the height of a text depends on its width.
class Layouts {
public:
    static void Mark(Object* object);

    /// Lays out the object at once, and all marked objects above and below it.
    static void RebuildNow(Object* object);
    static void RebuildAllNow();

    /// The largest size that the object's components ask for, unless a LayoutElement overrides it.
    static WantedSize Wanted(const Object& object, Axis axis);
    /// The size that the object's SizeFitter computes, or else the object's present size.
    static float OwnSize(const Object& object, Axis axis);

    /// True while the layout itself changes the object's position or size. The object needn't be laid out
    /// again for that change.
    static bool Placing(const Object* object);
    static bool PlacingChildOf(const Object* parent);
    /// The number of the present layout pass; 0 outside of any pass.
    static unsigned Turn();

private:
    friend class LayoutGroup;
    static void Arrange(Object& object, Axis axis);
    static void Rebuild(Object& top);
    static void Place(Object& object, Axis axis, float start, float size);
};
