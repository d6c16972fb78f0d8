#pragma once

#include "engine/scene/Component.h"

/// Gives the image beside it a material of its own, so that a flash of it touches no other. Materials are
/// held by value, so every image has its own from the start: there is nothing left to do here.
class UiMaterialCloner : public Component {
    COMPONENT(UiMaterialCloner, Component)
public:
    void Init() {}
};
