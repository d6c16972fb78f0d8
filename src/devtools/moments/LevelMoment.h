#pragma once

#include "gameplay/level/GameStats.h"

class PlayfieldView;

/// Starts levels for prepared moments, without the windows that usually come before. The random numbers are
/// the same each time.
class LevelMoment {
public:
    /// The time after which the board has completely appeared.
    static constexpr float StartSeconds = 0.6f;

    /// Starts a packaged level with its lesson, for a player who has just reached this level.
    static PlayfieldView& Packaged(int level, const LevelStart& start = {});
    /// Starts any level, without a lesson. If the game isn't running yet, starts it first.
    static PlayfieldView& Of(Keep<LevelData> level, const LevelStart& start = {});

private:
    static PlayfieldView& Start(Keep<LevelData> level, const LevelStart& start);
};
