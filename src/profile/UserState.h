#pragma once

#include "config/levels/LevelWinRates.h"
#include "engine/core/Counted.h"
#include "net/records/ServerUserParts.h"

#include <string>

/// The kind of player, such as "fan", and the difficulty that was chosen for this player. Both determine how
/// hard levels are.
class UserState : public Counted {
public:
    static constexpr const char* STATE_UNKNOWN = "unknown";

    std::string State;
    LevelCurveDifficulty LevelDifficulty = LevelCurveDifficulty::MEDIUM;
    float IqWinRateKoef = 0;

    /// Takes over the values of the record. Changes that come from the server are also saved in the profile.
    void Update(const ServerUserState* record, bool byServer);

    static constexpr auto ServerDifficultyToLocal = &ServerUserState::ServerDifficultyToLocal;
    static constexpr auto LocalDifficultyToServer = &ServerUserState::LocalDifficultyToServer;
};
