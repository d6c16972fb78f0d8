#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/dig/UserTempleBase.h"

/// The digs of the server's timetable. If the player has joined a dig that isn't in `All`, this class ends
/// the dig.
class GlobalTemples final : public GlobalEventScheduled<UserTempleBase, ServerTemples> {
public:
    GlobalTemples();

protected:
    void UpdateUserEvent(const std::string& type, const ServerEventData& record) override;
};
