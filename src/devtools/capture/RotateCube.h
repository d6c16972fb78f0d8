#pragma once

#include "engine/scene/Component.h"

/// Turns its object around the vertical axis. In the flat scene, only the object's width changes.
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
