#pragma once

#include "engine/core/Event.h"
#include "net/records/ServerEventData.h"

/// The server's timetable of team events.
class GlobalSchedule : public Counted {
public:
    /// Replaces the timetable. Does nothing if the record has no list.
    void Update(const MaybeList<ServerScheduleItem>& schedule);
    Event<> Updated;

    std::vector<ServerScheduleItem> TryGetScheduleForType(const std::string& type) const;
    /// The timetable's entry with this type and number; null if there is none. Valid until the next Update.
    const ServerScheduleItem* TryGetScheduleForTypeSid(const std::string& type, int sid) const;

private:
    std::vector<ServerScheduleItem> _all;
};
