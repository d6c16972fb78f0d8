#pragma once

#include "net/records/ServerUserParts.h"

struct BaseApiResponse;
struct StandInCall;

/// The statistics of a profile, which only the server counts. Those of levels, places and collections come
/// from the journal; teams and the league add theirs.
class PlayerFigures {
public:
    using Figure = std::optional<int> ServerUserInfo::*;

    /// Both tell the player, too.
    static void Add(StandInCall& call, Figure figure, int amount, BaseApiResponse& answer);
    static void RaiseTo(StandInCall& call, Figure figure, int value, BaseApiResponse& answer);
};
