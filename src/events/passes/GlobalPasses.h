#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/passes/UserPassCafe.h"
#include "net/records/ServerPasses.h"

#include <set>

/// The passes of the server's timetable. A season that the player has ended isn't offered again.
class GlobalPasses final : public GlobalEventScheduled<UserPassBase, ServerPasses> {
public:
    GlobalPasses();

    /// The current player's Café Pass; null if there is none.
    static UserPassCafe* CurrentCafe();

private:
    void UpdateUserEvent(const std::string& type, const ServerEventData& record) override;
    void AddNewEvent(int id, const std::string& type) override;

    std::set<int> _endedPasses;
};
