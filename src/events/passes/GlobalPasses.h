#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/passes/UserPassCafe.h"
#include "net/records/ServerPasses.h"

#include <set>

/// The passes of the server's timetable. A season that the player has ended isn't offered again.
class GlobalPasses final : public GlobalEventScheduled<UserPassBase, ServerPasses> {
public:
    GlobalPasses();

    /// The player's Café Pass; null if the player has none, and can't start one now.
    static UserPassCafe* CurrentCafe();

private:
    void UpdateUserEvent(const std::string& type, const ServerEventData& record) override;
    void AddNewEvent(int id, const std::string& type) override;

    std::set<int> _endedPasses;
};
