#pragma once

#include "devtools/wander/Walk.h"

/// Looks, all through a walk, at one thing that must hold whatever the player and the world do, and tells
/// `Walk::Fail` when it doesn't. A watch only looks: it draws no luck and lets no frame pass.
class Watch : public Counted {
public:
    explicit Watch(Walk& walk)
        : _walk(walk) {}

    virtual void AfterStep() {}
    /// The menu has been still for some seconds, with no window open and nothing in the air.
    virtual void AtRest() {}
    /// The game has been started once more, and nothing has gone wrong since.
    virtual void AtEnd() {}

protected:
    Walk& _walk;
};
