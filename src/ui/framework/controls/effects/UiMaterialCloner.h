#pragma once

#include "engine/scene/Component.h"

/// Marks an image that needs a material of its own. Does nothing, because each image holds its own copy of
/// its material anyway.
class UiMaterialCloner : public Component {
    COMPONENT(UiMaterialCloner, Component)
public:
    void Init() {}
};
