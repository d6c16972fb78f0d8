#pragma once

#include "engine/core/OrderedMap.h"

#include <string>

/// Lists facts about the device, such as its model and its memory.
class DeviceInfo {
public:
    using Map = OrderedMap<std::string, std::string>;

    static Map Describe();
    static Map WithDiagonal();
    /// The screen's diagonal; 0 if the screen's density is unknown.
    static double GetDeviceDiagonalSizeInInches();
};
