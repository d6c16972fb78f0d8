#pragma once

#include "engine/scene/Object.h"

#include <map>

class LocationController;

/// Adds a LocationController to a copy of a location's template. Finds the template's parts by their names:
/// "bg" is the background, "object_7" the figure of object 7, and "object_7_ps" its particles.
class LocationControllerFactory {
public:
    static constexpr const char* BACKGROUND_NAME = "bg";
    static constexpr const char* OBJECTS_STRING_2 = R"(^object_(\d+)(_\d+)*$)";
    static constexpr const char* PARTICLES_STRING_2 = R"(^object_(\d+)(_\d+)*_ps)";

    struct FoundObject {
        Ref<Object> animator;
        Ref<Object> particles;
    };
    /// Finds figures and particles among the root's direct children, by the object's id.
    static std::map<int, FoundObject> FindObjects(const Object* root);

    /// Adds a LocationController to the root, and gives it the objects that FindObjects has found. If the
    /// root has a controller already, returns that one.
    static LocationController* SetupLocationController(Object* root);
};
