#pragma once

#include "net/records/ServerUserParts.h"

struct BaseApiResponse;
struct StandInCall;

/// The statistics in a player's profile, such as the number of finished locations. The stand-in server counts
/// them.
class PlayerStatistics {
public:
    using Statistic = std::optional<int> ServerUserInfo::*;

    /// Adds to a statistic, or raises it to a higher value. Both functions also put the player's statistics
    /// into the answer.
    static void Add(StandInCall& call, Statistic statistic, int amount, BaseApiResponse& answer);
    static void RaiseTo(StandInCall& call, Statistic statistic, int value, BaseApiResponse& answer);
};
