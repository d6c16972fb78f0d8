#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/dig/UserTempleBase.h"

/// The digs that the timetable has. An entry in one that it no longer has is closed.
class GlobalTemples final : public GlobalEventScheduled<UserTempleBase, ServerTemples> {
public:
    GlobalTemples();

protected:
    void UpdateUserEvent(const std::string& type, const ServerEventData& record) override;
};
