#pragma once

#include "ui/hud/location/LocationControllerFactory.h"
#include "ui/hud/location/LocationObject.h"

class LocationQuest;
class UserLocation;

/// Shows the objects of a location in the states that the player has built, plays the animations of upgrades,
/// and hides the objects while a level runs.
class LocationController : public Component {
    COMPONENT(LocationController, Component)
public:
    std::vector<Ref<AbstractAnimationController>> BackAnimationControllers;

    void AddObject(int id, Object* figure, Object* particles) { _found[id] = {figure, particles}; }
    /// Creates a LocationObject for each object that AddObject was given.
    void DoSetup();

    /// The player's location that this scene shows. Null for the scene of a league or an event.
    UserLocation* Location() const;
    void SetLocation(UserLocation* location, bool loadState);
    /// The state that the object has after its last finished quest. 0 if no quest of this object is finished.
    int LoadObjectState(int objectId) const;
    void UpdateObjectStates();

    Promise<> DoAlpha(float alpha, float seconds);
    void SetAlpha(float alpha);
    void SetupForLevelSwitch();
    Promise<> HideAppearAll(bool visible, float seconds);

    /// Plays the upgrade that this quest brings, with its sound, while the HUD is hidden. A tap skips the
    /// animation. Resolved `delay` seconds after the upgrade.
    Promise<> ShowQuestUpgrade(Keep<LocationQuest> quest, float delay);
    /// Plays the upgrade that this quest brings, with its sound. When `hurry` resolves, the rest of the
    /// animation is skipped.
    Promise<> ShowQuestUpgradeFast(const LocationQuest* quest, Promise<> hurry = Promise<>::Pending());
    /// Replays all quests of the location from the beginning. When `cancellation` resolves, the objects jump
    /// to the states that the player has built.
    Promise<> ShowLocationFullPath(const Promise<>& cancellation = {});
    /// The world positions of the particles that belong to the quest's upgrade. Empty if the quest has no
    /// object.
    std::vector<Vector3> GetParticlesPositions(const LocationQuest* quest) const;

private:
    LocationObject* ObjectOf(const LocationQuest* quest) const;
    Promise<> Replay(Promise<> ended);

    std::map<int, LocationControllerFactory::FoundObject> _found;
    std::map<int, Keep<LocationObject>> _objects;
    Ref<UserLocation> _location;
    Subscription _levelChanges;
};
