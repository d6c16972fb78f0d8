#pragma once

#include "config/levels/LevelData.h"

/// Finds mistakes that easily happen while a level is painted in the editor, and that LevelValidator doesn't
/// look for.
class LevelSlips {
public:
    /// Lists the mistakes in this level, with a line for each.
    static std::vector<std::string> Find(const LevelData& level);
};
