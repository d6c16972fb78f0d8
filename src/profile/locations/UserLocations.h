#pragma once

#include "core/UpCall.h"
#include "profile/locations/UserLocation.h"

#include <memory>

struct ServerLocations;

/// The chain of places that the player restores, and which of them is worked on now.
class UserLocations : public Counted {
public:
    /// One for each place of the configuration.
    UserLocations();

    std::vector<Keep<UserLocation>> All;
    /// Null only when the configuration has no places.
    UserLocation* Current = nullptr;
    /// Is there anything to build at the current place, or a next one to move on to?
    bool HasWork() const;

    void Update(const ServerLocations* record);
    Event<> Updated;

    /// Null if there is none.
    UserLocation* GetById(int id) const;
    /// While a league is scheduled, the places behind the one at which it is played are closed.
    std::vector<UserLocation*> AllByLeague() const;
    UserLocation* GetByIdAndLeague(int id) const;
    UserLocation* Next() const;

    // --- Finishing a place at one go, when the stars are enough for all of it ---

    /// In a window. Only where the configuration wants it, unless that is ignored.
    Promise<> TryEndLocation(bool ignoreAutoCompleteSettings) const;
    Promise<> UpdateLocationsOnGameStart();
    /// Place after place as far as the stars reach. Gives their rewards, which the player owns by then.
    Promise<std::vector<ItemCount>> TryEndAllLocationsSilent();

    /// Goes to the main tab and opens the window; resolved when the place has been ended there.
    static inline ScreenCall<Promise<>(UserLocation*, bool ignoreAutoCompleteSettings)> ShowBuildWindow;
};
