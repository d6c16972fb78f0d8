#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Color.h"

/// The colours of the light and the crumbs around chips of a colour; white for every other kind.
class ChipColors {
public:
    static Color Light(ChipType color);
};
