#pragma once

#include "config/levels/LevelWinRates.h"
#include "engine/core/Counted.h"
#include "net/records/ServerUserParts.h"

#include <string>

/// What kind of player the game takes this one for. How hard levels are hangs on it.
class UserState : public Counted {
public:
    static constexpr const char* STATE_UNKNOWN = "unknown";

    std::string State;
    LevelCurveDifficulty LevelDifficulty = LevelCurveDifficulty::MEDIUM;
    float IqWinRateKoef = 0;

    /// What the server changes goes into the saved profile too.
    void Update(const ServerUserState* record, bool byServer);

    static constexpr auto ServerDifficultyToLocal = &ServerUserState::ServerDifficultyToLocal;
    static constexpr auto LocalDifficultyToServer = &ServerUserState::LocalDifficultyToServer;
};
