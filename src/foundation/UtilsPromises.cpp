/*
 * Hands out promises for waits. A wait without a link and the end of an animation are coroutines
 * that run on the shared `host`, so `SetMainContainer` has to come before them; the other waits go
 * straight to `DelayedCall` and `Streams` and don't touch `host`.
 */
#include "foundation/UtilsPromises.h"

#include "engine/anim/Animator.h"
#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Routine.h"
#include "engine/time/Streams.h"

namespace {
Ref<Component> host;

Routine ResolveAfter(float seconds, Settler<> promise) {
    co_await SecondsWait(seconds);
    promise->ResolveOnce();
}

// The first loop waits until the animator has entered the state; without it, the second would end
// at once while the animator still reports the former state. The second lasts until the state is
// left or its share reaches 1. If `animator` becomes null, both end and the promise is resolved
// all the same.
Routine ResolveAfterState(Ref<Animator> animator, std::string state, Settler<> promise) {
    while (animator && animator->StateName() != state) co_await NextFrameWait();
    while (animator && animator->StateName() == state && animator->StateShare() < 1) co_await NextFrameWait();
    promise->ResolveOnce();
}
} // namespace

Promise<> UtilsPromises::Wait(float seconds) {
    if (seconds == 0) return Promise<>::Resolved();
    const auto promise = Promise<>::Pending();
    if (host && host->Owner()->Active())
        host->StartRoutine(ResolveAfter(seconds, Settler(promise)));
    else
        LogWarning("_mb is null or inactive");
    return promise;
}

Promise<> UtilsPromises::Wait(float seconds, OwnerRef link, bool ignoreTimeScale) {
    return ignoreTimeScale ? DelayedCall::UnscaledWait(seconds, link) : DelayedCall::Wait(seconds, link);
}

Promise<> UtilsPromises::NextFrame(int count) {
    return Streams::NextFrame(count);
}

Subscription UtilsPromises::ForEachFrame(OwnerRef owner, std::function<void()> action) {
    return Streams::EveryFrame(owner, std::move(action));
}
Subscription UtilsPromises::ForEachTime(float period, OwnerRef owner, std::function<void()> action) {
    return Streams::Interval(period, owner, std::move(action));
}
Subscription UtilsPromises::ForEachSecond(OwnerRef owner, std::function<void()> action) {
    return ForEachTime(1, owner, std::move(action));
}

Promise<> UtilsPromises::PlayAnimation(Animator* animator, const std::string& stateName) {
    animator->SetEnabled(true);
    if (!animator->Play(stateName)) {
        LogWarning("The animator of " + animator->Owner()->Name() + " has no state " + stateName);
        return Promise<>::Resolved(); // otherwise the caller would wait for ever
    }
    const auto promise = Promise<>::Pending();
    StartRoutine(ResolveAfterState(animator, stateName, Settler(promise)));
    return promise;
}

void UtilsPromises::SetMainContainer(Component* newHost) {
    host = newHost;
}

// Checks only that there is a host, not that its owner is active, in contrast to `Wait`.
void UtilsPromises::StartRoutine(Routine routine) {
    if (host)
        host->StartRoutine(std::move(routine));
    else
        LogWarning("_mb is null");
}
