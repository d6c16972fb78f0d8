#pragma once

#include "engine/scene/Component.h"

/// For putting scenes together: completes its object to a full circle of copies, as the rays of a star.
class ObjectRotateInstantiator : public Component {
    COMPONENT(ObjectRotateInstantiator, Component)
public:
    int totalObjects = 0; ///< with this one

    std::vector<Object*> CreateClones();
    void Clone() { CreateClones(); }
    std::vector<ObjectRotateInstantiator*> CloneEditor();
};
