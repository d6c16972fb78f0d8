#pragma once

#include "gameplay/level/GameStats.h"

class PlayfieldView;

/// Starts levels without the windows that usually come before them. The random numbers are the same each
/// time.
class LevelMoment {
public:
    /// The time after which the board has slid in.
    static constexpr float StartSeconds = 0.6f;

    /// Starts a packaged level, with its lesson if it has one.
    static PlayfieldView& Packaged(int level, const LevelStart& start = {});
    /// Starts any level, without a lesson. If the game isn't running yet, starts it first.
    static PlayfieldView& Of(Keep<LevelData> level, const LevelStart& start = {});

private:
    static PlayfieldView& Start(Keep<LevelData> level, const LevelStart& start);
};
