#pragma once

#include "engine/scene/Component.h"

/// Numbers the requests for an object's picture, so that a picture that arrives after a newer request can be
/// ignored.
class PictureTarget final : public Component {
    COMPONENT(PictureTarget, Component)
public:
    /// Notes a new request for the target's picture, and returns its number. Earlier requests aren't wanted
    /// any more.
    static int NewRequest(Component* target);
    static bool IsWanted(const Component* target, int request);

private:
    int _request = 0;
};
