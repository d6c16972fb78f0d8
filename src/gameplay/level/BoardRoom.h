#pragma once

#include "engine/core/Geometry.h"

class GridView;
class SectionsContainerView;

/// How a board fills the room that the bars of a level leave it.
class BoardRoom {
public:
    /// The largest with which every section fits in.
    static float ScaleFor(const SectionsContainerView& sections, bool isScroll);
    /// Where the board lies while this section of it is played. A raised one leaves room for the cloth below.
    static Vector3 PlaceFor(const GridView& section, float scale, bool isRaised);
};
