#pragma once

#include "engine/core/Event.h"
#include "net/records/ServerEventData.h"

/// The general timetable, in which the events of teams look up their runs.
class GlobalSchedule : public Counted {
public:
    /// An absent list changes nothing.
    void Update(const MaybeList<ServerScheduleItem>& schedule);
    Event<> Updated;

    std::vector<ServerScheduleItem> TryGetScheduleForType(const std::string& type) const;
    /// Null if there is none. Good until the next Update.
    const ServerScheduleItem* TryGetScheduleForTypeSid(const std::string& type, int sid) const;

private:
    std::vector<ServerScheduleItem> _all;
};
