#pragma once

#include "engine/scene/Component.h"

/// Turns its object around the upright axis. Because the scene is flat, the object becomes narrower, and then
/// wider again as its mirror image.
class RotateCube : public Component {
    COMPONENT(RotateCube, Component)
public:
    int Degree_per_second = 0;

    void OnStart() override;
    void OnUpdate() override;

private:
    float _degrees = 0;
    float _width = 1;
};
