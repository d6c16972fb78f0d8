#pragma once

#include "events/GlobalEventScheduled.h"
#include "events/races/UserRaceBase.h"
#include "net/records/ServerRaces.h"

/// The five kinds of races.
class GlobalRaces final : public GlobalEventScheduled<UserRaceBase, ServerRaces> {
public:
    GlobalRaces();

    // Of the loaded game; null if there is none, or it is of another class.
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
