#pragma once

#include "devtools/levels/LevelByFile.h"
#include "engine/core/Promise.h"

#include <functional>

/// Tells the makers of levels, in their language, what is wrong with a level: a line for each fault, which
/// begins with "[level]" or "[level.section]". It only reads.
class LevelValidator {
public:
    using Errors = std::vector<std::string>;
    using Progress = std::function<void(float share)>;

    /// A long check lets the game draw a frame after so many seconds.
    static constexpr double NEX_TICK_DELTA_TIME = 0.5;

    static Errors Check(const LevelData& level, bool needCheckWinRates);
    static Promise<Errors> Check(std::vector<Keep<LevelData>> levels, bool needCheckWinRates,
                                 Progress onProgress = nullptr);
    static Promise<Errors> Check(const std::vector<LevelByFile>& files, bool needCheckWinRates,
                                 Progress onProgress = nullptr);
};
