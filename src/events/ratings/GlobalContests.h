#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/ratings/UserContestBase.h"
#include "net/records/ServerGlobalData.h"

/// The contests of the timetable. There is one kind: the week's.
class GlobalContests final : public GlobalEventScheduled<UserContestBase, ServerContests> {
public:
    GlobalContests();

    /// The one that runs or waits for its end; null when there is none, or no game.
    static UserContestBase* Weekly();
};
