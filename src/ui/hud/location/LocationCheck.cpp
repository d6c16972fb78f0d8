/*
 * Compares a location's quests with the objects in its scene template, and collects what doesn't
 * match as text. CheckScene looks in both directions: for quests without an object, and for
 * objects that no quest uses. CheckQuestIcons separately tries to load the picture of each quest.
 * Neither stops at the first mismatch, except that a missing template ends the scene check.
 */
#include "ui/hud/location/LocationCheck.h"

#include "engine/anim/Skeleton.h"
#include "engine/data/Template.h"
#include "engine/draw/ParticleSystem.h"
#include "foundation/AssetsLoader.h"
#include "profile/locations/UserLocation.h"
#include "ui/hud/location/LocationControllerFactory.h"

#include <set>

std::string LocationCheck::CheckScene(const UserLocation& location) {
    std::string faults;
    const auto report = [&](const std::string& fault) {
        faults +=
            "location_" + std::to_string(location.Id()) + " " + location.Data->Name() + ": " + fault + "\n";
    };
    const Template scene(location.ResourcePath());
    // The checks below search inside the template, so without one this is the single fault
    // reported.
    if (!scene) {
        report("has no template");
        return faults;
    }
    if (!scene.Get()->Find(LocationControllerFactory::BACKGROUND_NAME)) report("has no background");

    const auto objects = LocationControllerFactory::FindObjects(scene.Get());
    // Several quests may upgrade the same object, so the ids are gathered in a set for the reverse
    // check below.
    std::set<int> used;
    for (const auto& quest : location.Quests) {
        const int id = quest->Data->ObjectId;
        used.insert(id);
        if (!objects.contains(id))
            report("quest error, no object with id " + std::to_string(id) + " on location");
    }
    for (const auto& [id, parts] : objects) {
        const std::string name = "object_" + std::to_string(id);
        if (!parts.particles) report(name + " no particles");
        // Tested only if the part exists, so that a missing part gives one line and not two.
        if (parts.particles && !parts.particles->Get<ParticleSystem>())
            report(name + " lacks a particle system");
        if (!parts.animator) report(name + " has no animation object");
        if (parts.animator && !parts.animator->Get<Skeleton>()) report(name + " lacks a figure");
        if (!used.contains(id))
            report("object " + std::to_string(id) + " exists on location, but never used in quests");
    }
    if (!location.Data->DropOnFinish()) report("has no drop on finish");
    return faults;
}

std::string LocationCheck::CheckQuestIcons(const UserLocation& location) {
    std::string missing;
    // Loads synchronously, so the call blocks until each picture has been tried.
    for (const auto& quest : location.Quests)
        if (!AssetsLoader::LoadSync<Picture>(quest->IconPath())) missing += quest->IconPath() + " ";
    return missing.empty() ? "" : "Location " + std::to_string(location.Id()) + " missing: " + missing;
}
