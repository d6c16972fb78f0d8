/*
 * Keeps one lock and one time budget for all waits that are running. A wait joins the list when it
 * is constructed and leaves it in `End`, while `Tick` adds up the time during which the input is
 * locked. When the budget is spent, `Tick` raises the event, then ends the remaining waits and
 * resolves their promises.
 */
#include "net/ServerWait.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "core/Util.h"
#include "engine/time/Engine.h"
#include "engine/ui/Pointer.h"

namespace {
/// If the input is unlocked for so many seconds, `waited` goes back to 0.
constexpr float Rest = 1;

std::vector<ServerWait*> waits;
LockHold lock;
float waited = 0, rested = 0;

const bool KNOWN[] = {
    RegisterStep(Engine::Phase::Tweens, &ServerWait::Tick),
    RegisterReset(&ServerWait::Reset),
};
} // namespace

ServerWait::ServerWait() {
    waits.push_back(this);
    lock = Locker::Hold("REQUEST_LOCK_KEY");
    ShowSpinner();
}

void ServerWait::End() {
    // The destructor calls `End` too, so a repeated call must do nothing.
    if (std::erase(waits, this) == 0 || !waits.empty()) return;
    lock.Release();
    Screens::HideSpinner();
}

bool ServerWait::IsTimeUp() {
    return waited >= Longest;
}

bool ServerWait::IsOn() {
    return !waits.empty();
}

void ServerWait::ShowSpinner() {
    if (!waits.empty() && Game::Locker && Game::Settings &&
        Game::Settings->NEED_SHOW_LOADER_WHEN_QUERY_LOCKS_SCREEN)
        Screens::ShowSpinner();
}

void ServerWait::Tick() {
    const float passed = Clock::UnscaledDeltaTime();
    if (!Game::Locker || !Game::Locker->IsLocked) {
        rested += passed;
        // Until this line clears it, `waited` carries over to the next wait: after 8 seconds and a
        // gap of half a second without a press, the next wait has 7.5 seconds left.
        if (rested >= Rest || Pointer::Pressed()) waited = 0;
        return;
    }
    rested = 0;
    if (waits.empty()) return;
    waited += passed;
    if (!IsTimeUp()) return;
    TimeIsUp.Raise();
    // A copy is walked because `End` erases from `waits`.
    for (ServerWait* wait : std::vector(waits)) {
        if (!Util::Has(waits, wait)) continue; // handlers of an earlier wait have ended this one
        // With its own copy of the promise, the loop doesn't need `wait` after `End`. Ending first
        // means that handlers no longer find this wait in the list.
        const Promise<> timeIsUp = wait->_timeIsUp;
        wait->End();
        timeIsUp.Resolve();
    }
}

// The promises of dropped waits aren't resolved. A later `End` of such a wait finds nothing to
// erase and returns.
void ServerWait::Reset() {
    waits.clear();
    lock = LockHold();
    waited = rested = 0;
}
