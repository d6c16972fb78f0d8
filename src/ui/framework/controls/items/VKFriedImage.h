#pragma once

#include "engine/draw/Picture.h"

#include <cstdint>

/// A friend's picture from a social network, and the friend's ID there.
struct VKFriedImage {
    Picture Img;
    std::int64_t VKUserId = 0;
};
