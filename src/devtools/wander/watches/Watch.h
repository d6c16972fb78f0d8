#pragma once

#include "devtools/wander/Walk.h"
#include "engine/data/Files.h"

/// Checks rules that must always hold during a run of random taps, and reports to `Walk::Fail` if one is
/// broken. A watch must take no random numbers and run no frames.
class Watch : public Counted {
public:
    explicit Watch(Walk& walk)
        : _walk(walk) {}

    virtual void AfterStep() {}
    /// Called by `Wanderer` in the menu, after some seconds in which no window was open and no reward was
    /// flying.
    virtual void AtRest() {}
    /// Called at the end of the run, after one more start of the game without any mishaps.
    virtual void AtEnd() {}

protected:
    /// True while a full or write-protected disk is simulated, so that unsaved changes may be lost when the
    /// game ends.
    static bool IsDiskFull() { return Files::IsPretendedToTakeNothing(); }

    Walk& _walk;
};
