#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/races/UserRaceBase.h"
#include "net/records/ServerRaces.h"

/// The races of the server's timetable.
class GlobalRaces final : public GlobalEventScheduled<UserRaceBase, ServerRaces> {
public:
    GlobalRaces();

    // Functions that find a race in the loaded game. Null if there is none, or if it isn't of the class
    // `Race`.
    template <class Race = UserRaceBase>
    static Race* CurrentRace() {
        return Loaded() ? dynamic_cast<Race*>(Loaded()->Current()) : nullptr;
    }
    template <class Race = UserRaceBase>
    static Race* OfType(const std::string& type) {
        return Loaded() ? dynamic_cast<Race*>(Loaded()->All.Get(type).Get()) : nullptr;
    }

private:
    static GlobalRaces* Loaded();
};
