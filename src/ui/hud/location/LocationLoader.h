#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class BuildCafeWindow;
class LocationController;
class UserLocation;
class UserQuest;

/// Loads the location behind the menu, and runs the sequences that show a rebuilt object or a finished
/// location.
class LocationLoader : public Component {
    COMPONENT(LocationLoader, Component)
public:
    static constexpr const char* QUEST_LOCK = "QuestLock";

    /// Creates the loader in the scene, and stores it in Game::LocationLoader.
    static LocationLoader* Open();

    /// The parent of the location behind the menu. The menu moves this object along with the main tab.
    Object* LocationPlace() const { return locationPlace; }
    Object* CurrentLocation() const { return _currentLocation; }
    LocationController* CurrentController() const;
    /// Raised when LoadCurrentLocationWithEffect has loaded a location. Its value may be null, as in a
    /// league.
    Event<UserLocation*> LocationChangeEvent;

    // --- Loading of locations; the new one fades in over the old one ---
    Promise<> LoadCurrentLocation();
    Promise<> LoadCurrentLocationWithEffect();
    /// Creates the scene of a location below `container`, or the scene at `path` if `location` is null.
    /// Resolved with null if the template is missing.
    Promise<Ref<LocationController>> LoadLocation(Ref<Object> container, Ref<UserLocation> location,
                                                  bool loadState, std::string path = "");
    void ClearOldLocations(float delay);
    /// Replays how a location was rebuilt.
    Promise<> ShowLocationPreview(Ref<UserLocation> location);

    // --- Sequences after a finished quest; they lock the input ---
    /// Plays the upgrade of the quest's object. After the location's last quest, also opens the chest with
    /// the reward, and congratulates the player.
    Promise<> ShowQuestChange(Ref<UserQuest> quest, Callback<Promise<>()> afterUpgrade = {});
    /// Opens the chest with the reward and congratulates the player. Called when BuildCafeWindow has finished
    /// the location's quests.
    Promise<> ShowQuestEndLocation(Ref<BuildCafeWindow> window, bool ignoreAutoCompleteSettings);

    // --- Events that have a scene of their own behind the board ---
    Promise<> ShowEventLocationOnLevelEnter(bool isBonusLevel);
    /// Shows the event's scene in this state. The scene of each type is created only once.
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
