#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class UserPassBase;

/// The bar of a pass, in its window and at the end of a won level.
class PassProgressBar : public Component {
    COMPONENT(PassProgressBar, Component)

public:
    /// Where flying points land, in the world.
    virtual Vector3 DropPosition() const = 0;
    virtual void Init(UserPassBase* userPass) = 0;
    /// Shows so many more points than the pass has, from when the delay is over.
    virtual Promise<> AnimateProgress(int addValue, Promise<> delayPromise) = 0;
};
