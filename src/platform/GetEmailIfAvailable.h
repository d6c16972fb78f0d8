#pragma once

#include "engine/scene/Component.h"

/// Writes the e-mail address of the VK sign-in into the text beside it.
class GetEmailIfAvailable : public Component {
    COMPONENT(GetEmailIfAvailable, Component)
public:
    void OnStart() override;
};
