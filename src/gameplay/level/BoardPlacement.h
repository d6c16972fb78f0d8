#pragma once

#include "engine/core/Geometry.h"

class GridView;
class SectionsContainerView;

/// Calculates the size and position with which a board fits between the panels of a level.
class BoardPlacement {
public:
    /// The scale at which a board of the largest possible size fits on the screen. It may be smaller for a
    /// level that scrolls.
    static float ScaleFor(const SectionsContainerView& sections, bool isScroll);
    /// The position of the board while this section is played. With `isRaised` it is a little higher, so that
    /// the table cloth below the section has room.
    static Vector3 PlaceFor(const GridView& section, float scale, bool isRaised);
};
