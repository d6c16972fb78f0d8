/*
 * Sets up the dig types that the timetable can hold, and routes each server record to its dig, or
 * ends a dig whose type has no entry.
 */
#include "events/dig/GlobalTemples.h"

#include "events/dig/UserCaribbeanTemple.h"

GlobalTemples::GlobalTemples()
    : GlobalEventScheduled(
          {KindOf<UserCaribbeanTemple, &ServerTemples::Caribbean>(ServerTemples::CARIBBEAN)}) {}

void GlobalTemples::UpdateUserEvent(const std::string& type, const ServerEventData& record) {
    // A missing `Id` doesn't compare as greater than 0, so `*record.Id` is read only when it is
    // present.
    if (All.Get(type))
        GlobalEventScheduled::UpdateUserEvent(type, record);
    else if (record.Id > 0)
        UserTempleBase::EndEvent(type, *record.Id);
}
