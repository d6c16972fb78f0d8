#pragma once

#include "engine/core/OrderedMap.h"

#include <string>

/// What the server is told of the device at the start.
class DeviceInfo {
public:
    using Map = OrderedMap<std::string, std::string>;

    static Map Describe();
    static Map WithDiagonal();
    /// 0 when the screen doesn't tell its density.
    static double GetDeviceDiagonalSizeInInches();
};
