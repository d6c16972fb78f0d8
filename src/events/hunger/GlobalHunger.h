#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/hunger/UserFireHunger.h"
#include "net/records/ServerHunger.h"

/// The event "hot kitchen" in the server's timetable.
class GlobalHunger final
    : public GlobalEventScheduled<UserHungerBase, ServerHunger, ServerHungerScheduleItem> {
public:
    GlobalHunger()
        : GlobalEventScheduled({KindOf<UserFireHunger, &ServerHunger::Fire>(UserFireHunger::TYPE)}) {}
};
