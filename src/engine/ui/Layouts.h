#pragma once

#include "engine/ui/LayoutTypes.h"

class Object;

/// Computes the positions and sizes that layout groups and SizeFitters give to interface objects. Code that
/// changes something on which a layout depends marks the object. Once a frame, before drawing, all marked
/// objects are laid out again.
///
/// Widths are computed first, from the outermost group inwards, and then heights, because the height of a
/// text depends on its width. The size that an object asks for already includes what its children ask for, so
/// one pass along each axis is enough.
class Layouts {
public:
    static void Mark(Object* object);

    /// Lays out the object at once, with everything on which its position and size depend, and all marked
    /// objects below it.
    static void RebuildNow(Object* object);
    static void RebuildAllNow();

    /// The size that an object asks for by its texts, pictures, layout groups and LayoutElement.
    static WantedSize Wanted(const Object& object, Axis axis);
    /// The size of an object for which no group sets a size: the one that its SizeFitter will give it, or
    /// else its present one.
    static float OwnSize(const Object& object, Axis axis);

    /// True while the layout itself gives the object a position and size. The object needn't be marked for
    /// that change.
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
