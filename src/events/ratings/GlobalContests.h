#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/ratings/UserContestBase.h"
#include "net/records/ServerGlobalData.h"

/// The contests of the server's timetable. There is only one kind, the weekly contest.
class GlobalContests final : public GlobalEventScheduled<UserContestBase, ServerContests> {
public:
    GlobalContests();

    /// The weekly contest. Null if there is none, or if it is over for the player.
    static UserContestBase* Weekly();
};
