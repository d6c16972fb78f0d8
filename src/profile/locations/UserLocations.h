#pragma once

#include "core/UpCall.h"
#include "profile/locations/UserLocation.h"

#include <memory>

struct ServerLocations;

/// The locations of the café, which the player rebuilds one after the other, and the current one.
class UserLocations : public Counted {
public:
    /// Creates a `UserLocation` for each location in the static data.
    UserLocations();

    std::vector<Keep<UserLocation>> All;
    /// The location that the player rebuilds now. Null only if the static data has no locations.
    UserLocation* Current = nullptr;
    /// True if the current location has an available quest, or if the player can move on to the next
    /// location.
    bool HasWork() const;

    void Update(const ServerLocations* record);
    Event<> Updated;

    /// The location with this id, or null.
    UserLocation* GetById(int id) const;
    /// The locations that aren't closed. While a league is scheduled, all locations after the league's own
    /// are closed.
    std::vector<UserLocation*> AllByLeague() const;
    UserLocation* GetByIdAndLeague(int id) const;
    UserLocation* Next() const;

    // --- Finishing all quests of a location at once, if the player has the stars ---

    /// Opens a window in which the player finishes the current location. Does nothing if the player lacks
    /// stars. The setting `AUTO_COMPLETION_LOCATION` must allow it, unless `ignoreAutoCompleteSettings` is
    /// true.
    Promise<> TryEndLocation(bool ignoreAutoCompleteSettings) const;
    Promise<> UpdateLocationsOnGameStart();
    /// Finishes location after location, as long as the player has enough stars, and shows nothing. Returns
    /// the rewards, which the player already owns.
    Promise<std::vector<ItemCount>> TryEndAllLocationsSilent();

    /// Opens the window in which the player finishes the location. Resolved afterwards, even if an operation
    /// has failed.
    static inline ScreenCall<Promise<>(UserLocation*, bool ignoreAutoCompleteSettings)> ShowBuildWindow;
};
