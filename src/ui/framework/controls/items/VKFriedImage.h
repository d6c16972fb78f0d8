#pragma once

#include "engine/draw/Picture.h"

#include <cstdint>

/// A friend's picture as it came from the VK network.
struct VKFriedImage {
    Picture Img;
    std::int64_t VKUserId = 0;
};
