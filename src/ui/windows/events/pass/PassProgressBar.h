#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class UserPassBase;

/// The base of the bars that show the progress of a pass, in the pass's window and after a won level.
class PassProgressBar : public Component {
    COMPONENT(PassProgressBar, Component)

public:
    /// The position where flying points land, in world coordinates.
    virtual Vector3 DropPosition() const = 0;
    virtual void Init(UserPassBase* userPass) = 0;
    /// Fills the bar by `addValue` points after `delayPromise` is resolved. The pass itself doesn't change.
    virtual Promise<> AnimateProgress(int addValue, Promise<> delayPromise) = 0;
};
