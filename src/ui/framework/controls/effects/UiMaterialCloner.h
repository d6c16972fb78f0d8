#pragma once

#include "engine/scene/Component.h"

/// Stands beside an image that needs a material of its own, so that a flash of it touches no other image.
/// There is nothing to do for that, as materials are held by value: every image has its own.
class UiMaterialCloner : public Component {
    COMPONENT(UiMaterialCloner, Component)
public:
    void Init() {}
};
