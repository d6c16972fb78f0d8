/*
 * Keeps the latest timetable of team events as one list, and answers look-ups by scanning it from
 * the front.
 */
#include "events/GlobalSchedule.h"

void GlobalSchedule::Update(const MaybeList<ServerScheduleItem>& schedule) {
    if (!schedule) return;
    _all = schedule;
    Updated.Raise();
}

// Filters a copy, so the result stays usable after the next Update, unlike the pointer from
// TryGetScheduleForTypeSid.
std::vector<ServerScheduleItem> GlobalSchedule::TryGetScheduleForType(const std::string& type) const {
    std::vector<ServerScheduleItem> items = _all;
    std::erase_if(items, [&](const ServerScheduleItem& item) { return item.Type != type; });
    return items;
}

const ServerScheduleItem* GlobalSchedule::TryGetScheduleForTypeSid(const std::string& type, int sid) const {
    for (const ServerScheduleItem& item : _all)
        if (item.Type == type && item.Id == sid) return &item;
    return nullptr;
}
