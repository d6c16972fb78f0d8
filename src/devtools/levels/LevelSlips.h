#pragma once

#include "config/levels/LevelData.h"

/// Finds mistakes that easily happen while a level is painted in the editor.
class LevelSlips {
public:
    /// Lists the mistakes in this level.
    static std::vector<std::string> Find(const LevelData& level);
};
