#pragma once

#include "devtools/wander/Walk.h"
#include "engine/data/Files.h"

/// Checks one rule that must always hold during a run of random taps, and reports to `Walk::Fail` if it is
/// broken. A watch must take no random numbers and run no frames.
class Watch : public Counted {
public:
    explicit Watch(Walk& walk)
        : _walk(walk) {}

    virtual void AfterStep() {}
    /// Called when nothing has happened in the menu for some seconds: no window is open, and no reward is
    /// flying.
    virtual void AtRest() {}
    /// Called at the end of the run, after one more start of the game without any mishaps.
    virtual void AtEnd() {}

protected:
    /// True while a simulated disk refuses the game's files, so that unsaved changes may be lost with the
    /// game's end.
    static bool IsDiskFull() { return Files::IsPretendedToTakeNothing(); }

    Walk& _walk;
};
