#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/dig/UserTempleBase.h"

/// The digs of the server's timetable. A record of a joined dig that isn't in this list ends that dig.
class GlobalTemples final : public GlobalEventScheduled<UserTempleBase, ServerTemples> {
public:
    GlobalTemples();

protected:
    void UpdateUserEvent(const std::string& type, const ServerEventData& record) override;
};
