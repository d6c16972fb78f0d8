#pragma once

#include "engine/scene/Component.h"

/// Turns its object around its upright axis. The scene is flat, so it is seen to narrow and to come back
/// mirrored.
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
