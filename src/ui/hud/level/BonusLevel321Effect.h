#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

/// Counts down from three before a bonus level begins.
class BonusLevel321Effect : public Component {
    COMPONENT(BonusLevel321Effect, Component)

public:
    static Promise<> Show();
};
