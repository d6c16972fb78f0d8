#pragma once

#include "net/records/ServerUserParts.h"

struct BaseApiResponse;
struct StandInCall;

/// The statistics of a profile, which only the server counts. Those of levels, places and collections come
/// from the journal; teams and the league add theirs.
class PlayerStatistics {
public:
    using Statistic = std::optional<int> ServerUserInfo::*;

    /// Both tell the player, too.
    static void Add(StandInCall& call, Statistic statistic, int amount, BaseApiResponse& answer);
    static void RaiseTo(StandInCall& call, Statistic statistic, int value, BaseApiResponse& answer);
};
