#pragma once

#include "devtools/levels/LevelByFile.h"
#include "engine/core/Promise.h"

#include <functional>

/// Checks levels by the rules of level design. The result is a list of faults, in Russian.
class LevelValidator {
public:
    using Errors = std::vector<std::string>;
    using Progress = std::function<void(float share)>;

    /// The seconds after which a long check pauses until the next frame, so that the program stays
    /// responsive.
    static constexpr double NEX_TICK_DELTA_TIME = 0.5;

    static Errors Check(const LevelData& level, bool needCheckWinRates);
    static Promise<Errors> Check(std::vector<Keep<LevelData>> levels, bool needCheckWinRates,
                                 Progress onProgress = nullptr);
    static Promise<Errors> Check(const std::vector<LevelByFile>& files, bool needCheckWinRates,
                                 Progress onProgress = nullptr);
};
