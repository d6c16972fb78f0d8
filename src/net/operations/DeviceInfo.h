#pragma once

#include "engine/core/OrderedMap.h"

#include <string>

/// Describes the device for the server.
class DeviceInfo {
public:
    using Map = OrderedMap<std::string, std::string>;

    static Map Describe();
    static Map WithDiagonal();
    /// The screen's diagonal; 0 if the screen's density is unknown.
    static double GetDeviceDiagonalSizeInInches();
};
