#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Color.h"

/// The colour of rays and particles that belong to a colour chip. White for every other kind of chip.
class ChipColors {
public:
    static Color Light(ChipType color);
};
