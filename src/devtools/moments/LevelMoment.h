#pragma once

#include "gameplay/level/GameStats.h"

class PlayfieldView;

/// What the moments of play begin with: a board with the bars around it, without the road that leads there.
/// The draws are always the same, so that a picture can be taken again.
class LevelMoment {
public:
    /// The board has come in by then.
    static constexpr float StartSeconds = 0.6f;

    /// A packaged level, with its lesson, for a player who has just reached it.
    static PlayfieldView& Packaged(int level, const LevelStart& start = {});
    /// Any board, for a player who has seen everything.
    static PlayfieldView& Of(Keep<LevelData> level, const LevelStart& start = {});

private:
    static PlayfieldView& Start(Keep<LevelData> level, const LevelStart& start);
};
