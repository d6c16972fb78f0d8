#pragma once

#include "engine/core/Kind.h"

/// The boosters that the player can use during a level.
enum class BoostType : std::int32_t {
    UNDEFINED = 0,
    CHIP_REMOVE = 1,
    ROW_REMOVE = 2,
    COLUMN_REMOVE = 3,
    SHAKER = 4,
    GLOVE = 5,
    FIVE_MOVES = 11,
};
ENUM_NAMES(BoostType, ENUM_NAME(UNDEFINED), ENUM_NAME(CHIP_REMOVE), ENUM_NAME(ROW_REMOVE),
           ENUM_NAME(COLUMN_REMOVE), ENUM_NAME(SHAKER), ENUM_NAME(GLOVE), ENUM_NAME(FIVE_MOVES));
