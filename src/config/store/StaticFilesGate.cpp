/*
 * Keeps one pending promise while the files are locked. Locks aren't counted: a second lock reuses
 * the promise, and a single unlock releases all who wait.
 */
#include "config/store/StaticFilesGate.h"

#include "engine/time/Engine.h"

#include <optional>

static std::optional<Promise<>> gate;
static const bool KNOWN = RegisterReset([] { gate.reset(); });

void StaticFilesGate::LockStaticFiles() {
    if (!gate) gate = Promise<>::Pending();
}
void StaticFilesGate::UnlockStaticFiles() {
    // Empties `gate` before resolving, so that code which continues at once finds the files
    // unlocked and can lock them anew. Without a lock this does nothing.
    if (const auto opened = std::exchange(gate, std::nullopt)) opened->ResolveOnce();
}
Promise<> StaticFilesGate::WaitUnlockStaticFiles() {
    return gate ? *gate : Promise<>::Resolved();
}
