#pragma once

#include "devtools/wander/Walk.h"
#include "engine/data/Files.h"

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
    /// What isn't saved by now may be lost with the game's end.
    static bool IsDiskFull() { return Files::IsPretendedToTakeNothing(); }

    Walk& _walk;
};
