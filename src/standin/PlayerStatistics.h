#pragma once

#include "net/records/ServerUserParts.h"

struct BaseApiResponse;
struct StandInCall;

/// The statistics in a player's profile, such as the number of finished locations. Only the server counts
/// them: those of levels, locations and collections from the journal; teams and the league add theirs by
/// these functions.
class PlayerStatistics {
public:
    using Statistic = std::optional<int> ServerUserInfo::*;

    /// Adds to a statistic, or raises it to a higher value. The new statistics become part of the answer, so
    /// that the player sees them.
    static void Add(StandInCall& call, Statistic statistic, int amount, BaseApiResponse& answer);
    static void RaiseTo(StandInCall& call, Statistic statistic, int value, BaseApiResponse& answer);
};
