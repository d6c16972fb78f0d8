#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/dig/UserTempleBase.h"

/// The digs of the server's timetable. If the saved game or the server still has a joined dig, but the
/// timetable has no dig of that type any more, the joined dig ends.
class GlobalTemples final : public GlobalEventScheduled<UserTempleBase, ServerTemples> {
public:
    GlobalTemples();

protected:
    void UpdateUserEvent(const std::string& type, const ServerEventData& record) override;
};
