#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/hunger/UserFireHunger.h"
#include "net/records/ServerHunger.h"

/// The contests of elimination that the timetable has.
class GlobalHunger final
    : public GlobalEventScheduled<UserHungerBase, ServerHunger, ServerHungerScheduleItem> {
public:
    GlobalHunger()
        : GlobalEventScheduled({KindOf<UserFireHunger, &ServerHunger::Fire>(UserFireHunger::TYPE)}) {}
};
