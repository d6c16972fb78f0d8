#pragma once

#include "config/levels/LevelData.h"

/// What a slip of the hand leaves in a painted level, and no rule of level design mentions.
class LevelSlips {
public:
    /// A line for each, which says what to do.
    static std::vector<std::string> Find(const LevelData& level);
};
