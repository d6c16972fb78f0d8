#pragma once

#include "ui/hud/location/LocationControllerFactory.h"
#include "ui/hud/location/LocationObject.h"

class LocationQuest;
class UserLocation;

/// A placed location. It keeps each object in the state that the player's quests give, plays their upgrades,
/// and takes the objects away while a level runs.
class LocationController : public Component {
    COMPONENT(LocationController, Component)
public:
    std::vector<Ref<AbstractAnimationController>> BackAnimationControllers;

    void AddObject(int id, Object* figure, Object* particles) { _found[id] = {figure, particles}; }
    /// Makes the added objects ready to play.
    void DoSetup();

    /// Null for the scene of a league.
    UserLocation* Location() const;
    void SetLocation(UserLocation* location, bool loadState);
    /// The state of the object's last finished quest; 0 without one.
    int LoadObjectState(int objectId) const;
    void UpdateObjectStates();

    Promise<> DoAlpha(float alpha, float seconds);
    void SetAlpha(float alpha);
    void SetupForLevelSwitch();
    Promise<> HideAppearAll(bool visible, float seconds);

    /// With its sound, and the HUD out of the way; over `delay` seconds after the change, which a tap cuts
    /// short.
    Promise<> ShowQuestUpgrade(Keep<LocationQuest> quest, float delay);
    /// The change and its sound alone.
    Promise<> ShowQuestUpgradeFast(const LocationQuest* quest, Promise<> hurry = Promise<>::Pending());
    /// All quests once more from the beginning. When `cancellation` is resolved, also afterwards, the objects
    /// jump to where the player has brought them.
    Promise<> ShowLocationFullPath(const Promise<>& cancellation = {});
    /// In the world; none for a quest without an object.
    std::vector<Vector3> GetParticlesPositions(const LocationQuest* quest) const;

private:
    LocationObject* ObjectOf(const LocationQuest* quest) const;
    Promise<> Replay(Promise<> ended);

    std::map<int, LocationControllerFactory::FoundObject> _found;
    std::map<int, Keep<LocationObject>> _objects;
    Ref<UserLocation> _location;
    Subscription _levelChanges;
};
