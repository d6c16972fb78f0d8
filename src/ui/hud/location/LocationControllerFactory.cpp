/*
 * Turns a copy of a location's template into a working scene. Figures and particles are indexed by
 * the number in their names and handed to a new controller, then the root's children move below
 * one holder. FindObjects looks at direct children, so it has to run before that move. A root that
 * has a controller already is returned untouched.
 */
#include "ui/hud/location/LocationControllerFactory.h"

#include "core/Util.h"
#include "engine/anim/Skeleton.h"
#include "engine/data/Regex.h"
#include "engine/ui/BoxCollider2D.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "ui/framework/controls/layout/ScreenScalers.h"
#include "ui/hud/location/LocationController.h"

std::map<int, LocationControllerFactory::FoundObject>
LocationControllerFactory::FindObjects(const Object* root) {
    std::map<int, FoundObject> found;
    const auto collect = [&](const char* pattern, Ref<Object> FoundObject::* part) {
        // Group 1 is the id, so "object_7" and "object_7_2" share entry 7, and the later match
        // replaces the former. An id that has only particles still gets an entry, with a null
        // animator.
        for (const auto& [child, matches] : Util::FindInChildrenByName(root, Regex(pattern)))
            found[std::atoi(matches.front().groups[1].c_str())].*part = child;
    };
    collect(OBJECTS_STRING_2, &FoundObject::animator);
    collect(PARTICLES_STRING_2, &FoundObject::particles);
    return found;
}

LocationController* LocationControllerFactory::SetupLocationController(Object* root) {
    if (auto* present = root->Get<LocationController>()) return present;
    auto* controller = root->Add<LocationController>();
    for (const auto& [id, parts] : FindObjects(root))
        controller->AddObject(id, parts.animator, parts.particles);

    if (Object* background = root->Find(BACKGROUND_NAME)) {
        for (Skeleton* figure : background->AllBelow<Skeleton>())
            controller->BackAnimationControllers.push_back(
                AnimationControllerFactory::CreateAnimationController(figure->Owner()));
        root->GetOrAdd<ScaleToFitScreenAnyCam>()->SetSizeCollider(background->GetOrAdd<BoxCollider2D>());
    }

    // Listed before the holder is created, or the holder would be among the children and be moved
    // into itself.
    const std::vector<Object*> content = Util::GetChildren(root);
    Object* holder = Object::New("LocationContentHolder", root);
    for (Object* child : content) child->SetParent(holder);
    return controller;
}
