#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Color.h"

/// A light tone of a colour chip's colour, for effects such as the rays of a light ball. White for every
/// other kind of chip.
class ChipColors {
public:
    static Color Light(ChipType color);
};
