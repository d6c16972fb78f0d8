#pragma once

#include "engine/core/Geometry.h"

class GridView;
class SectionsContainerView;

/// Calculates the size and position with which a board fills the space between the panels of a level.
class BoardRoom {
public:
    /// The largest scale at which every section fits on the screen.
    static float ScaleFor(const SectionsContainerView& sections, bool isScroll);
    /// The position of the board while this section is played. With `isRaised` it is a little higher, so that
    /// the table cloth below the section has room.
    static Vector3 PlaceFor(const GridView& section, float scale, bool isRaised);
};
