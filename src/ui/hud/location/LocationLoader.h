#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class BuildCafeWindow;
class LocationController;
class UserLocation;
class UserQuest;

/// Owns the scene behind the menu: it places the player's location, or the league's, and directs the shows in
/// which objects are rebuilt and locations are finished. What the objects do is up to LocationController.
class LocationLoader : public Component {
    COMPONENT(LocationLoader, Component)
public:
    static constexpr const char* QUEST_LOCK = "QuestLock";

    /// Puts it into the scene and makes it known to Game.
    static LocationLoader* Open();

    /// The parent of the current location; the menu slides it along with its main tab.
    Object* LocationPlace() const { return locationPlace; }
    Object* CurrentLocation() const { return _currentLocation; }
    LocationController* CurrentController() const;
    /// After a change with the effect; null in a league.
    Event<UserLocation*> LocationChangeEvent;

    // --- Placing; the new location fades in over the old one ---
    Promise<> LoadCurrentLocation();
    Promise<> LoadCurrentLocationWithEffect();
    /// The location's own template, or without a location the one at `path`. None when it is missing.
    Promise<Ref<LocationController>> LoadLocation(Ref<Object> container, Ref<UserLocation> location,
                                                  bool loadState, std::string path = "");
    void ClearOldLocations(float delay);
    /// Plays how the location was rebuilt, until the player has seen enough.
    Promise<> ShowLocationPreview(Ref<UserLocation> location);

    // --- Shows; the input is locked while they run ---
    /// The quest's object changes, and after the location's last quest its end is celebrated.
    Promise<> ShowQuestChange(Ref<UserQuest> quest, Callback<Promise<>()> afterUpgrade = {});
    /// The same celebration, for a location that the window has built at one go.
    Promise<> ShowQuestEndLocation(Ref<BuildCafeWindow> window, bool ignoreAutoCompleteSettings);

    // --- Events that have a scene of their own behind the board ---
    Promise<> ShowEventLocationOnLevelEnter(bool isBonusLevel);
    /// Made once for each type, and kept.
    Promise<> ShowEventLocation(std::string type, std::string path, int state);
    void HideEventLocationOnLevelExit();

private:
    Promise<Ref<Object>> Instantiate(std::string path, Ref<Object> parent);
    Promise<> PlayPreview(Ref<UserLocation> location, Promise<> cancelled);
    Promise<> ShowLastQuestChange(Ref<UserQuest> quest, Callback<Promise<>()> afterUpgrade);
    Promise<> ShowCongratulation();
    Promise<> ReplayWithTapToSkip();

    Ref<Object> locationPlace;
    Ref<Object> locationPreview;
    Ref<Object> locationEvent;

    Ref<Object> _currentLocation;
    Ref<LocationController> _currentController;
    std::vector<Ref<Object>> _lastLocations;
    OrderedMap<std::string, Ref<Object>> _eventLocations;
};
