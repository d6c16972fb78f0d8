#pragma once

#include "engine/scene/Component.h"

/// Writes the e-mail address of the player's VK account, if it is known, into the Text component of the same
/// object.
class GetEmailIfAvailable : public Component {
    COMPONENT(GetEmailIfAvailable, Component)
public:
    void OnStart() override;
};
