#pragma once

#include "config/levels/LevelWinRates.h"
#include "engine/core/Counted.h"

#include <string>

struct ServerUserState;

/// What kind of player the game takes this one for. How hard levels are hangs on it.
class UserState : public Counted {
public:
    static constexpr const char* STATE_UNKNOWN = "unknown";

    std::string State;
    LevelCurveDifficulty LevelDifficulty = LevelCurveDifficulty::MEDIUM;
    float IqWinRateKoef = 0;

    /// What the server changes goes into the saved profile too.
    void Update(const ServerUserState* record, bool byServer);

    // The server counts 1 easy, 2 medium, 3 hard.
    static LevelCurveDifficulty ServerDifficultyToLocal(int difficulty);
    static int LocalDifficultyToServer(LevelCurveDifficulty difficulty);
};
