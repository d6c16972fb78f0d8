#pragma once

#include "engine/ui/LayoutTypes.h"

class Object;

/// Puts interface objects where their groups and fitters want them. Whoever changes something that layouts
/// depend on marks the object; once a frame, before drawing, everything marked is placed anew. Nothing marked
/// costs nothing.
///
/// Widths are settled first, from the outermost group inwards, then heights, because the height of a text
/// depends on its width. What one group places is placed in one go: a child's wish already counts its own
/// children's.
class Layouts {
public:
    static void Mark(Object* object);

    /// Everything that the object's place and size hang on, and everything below it, is final on return.
    static void RebuildNow(Object* object);
    static void RebuildAllNow();

    /// What the object asks for, by its texts, pictures, groups and LayoutElement.
    static WantedSize Wanted(const Object& object, Axis axis);
    /// The size it has when nobody else sets it: its own, or the one its SizeFitter will give it.
    static float OwnSize(const Object& object, Axis axis);

    /// True while the layout itself gives the object a size: no reason to mark anything.
    static bool Placing(const Object* object);
    static bool PlacingChildOf(const Object* parent);
    /// Tells one rebuilding from the next; 0 outside of any.
    static unsigned Turn();

private:
    friend class LayoutGroup;
    static void Arrange(Object& object, Axis axis);
    static void Rebuild(Object& top);
    static void Place(Object& object, Axis axis, float start, float size);
};
