#pragma once

#include "engine/scene/Component.h"

/// Copies its object and rotates the copies, so that all of them form a full circle, such as the rays of a
/// star.
class ObjectRotateInstantiator : public Component {
    COMPONENT(ObjectRotateInstantiator, Component)
public:
    int totalObjects = 0; ///< number of objects in the circle, with the original

    std::vector<Object*> CreateClones();
    void Clone() { CreateClones(); }
    std::vector<ObjectRotateInstantiator*> CloneEditor();
};
