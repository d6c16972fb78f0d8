#pragma once

#include "engine/scene/Object.h"

#include <map>

class LocationController;

/// Makes a working location of a copy of its template, whose parts are found by their names: "bg", and for
/// each object a figure "object_7" and particles "object_7_ps".
class LocationControllerFactory {
public:
    static constexpr const char* BACKGROUND_NAME = "bg";
    static constexpr const char* OBJECTS_STRING_2 = R"(^object_(\d+)(_\d+)*$)";
    static constexpr const char* PARTICLES_STRING_2 = R"(^object_(\d+)(_\d+)*_ps)";

    struct FoundObject {
        Ref<Object> animator;
        Ref<Object> particles;
    };
    /// By id, among the direct children. Of several with one id the last counts.
    static std::map<int, FoundObject> FindObjects(const Object* root);

    /// The one that the root has, if it has one.
    static LocationController* SetupLocationController(Object* root);
};
