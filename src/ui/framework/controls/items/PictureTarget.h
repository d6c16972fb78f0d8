#pragma once

#include "engine/scene/Component.h"

/// Tells whether what was loaded for an object is still wanted there.
class PictureTarget final : public Component {
    COMPONENT(PictureTarget, Component)
public:
    /// The number of a new request; the earlier ones are out of date.
    static int NewRequest(Component* target);
    static bool IsWanted(const Component* target, int request);

private:
    int _request = 0;
};
