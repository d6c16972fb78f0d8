#include "foundation/UtilsPromises.h"

#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"
#include "engine/time/Streams.h"

namespace {
Ref<Component> host;

Routine ResolveAfter(float seconds, Promise<> promise) {
    co_await SecondsWait(seconds);
    promise.ResolveOnce();
}
} // namespace

Promise<> UtilsPromises::Wait(float seconds) {
    if (seconds == 0) return Promise<>::Resolved();
    const auto promise = Promise<>::Pending();
    if (host && host->Owner()->Active())
        host->StartRoutine(ResolveAfter(seconds, promise));
    else
        LogWarning("_mb is null or inactive");
    return promise;
}

Promise<> UtilsPromises::NextFrame(int count) {
    return Streams::NextFrame(count);
}

Subscription UtilsPromises::ForEachFrame(Counted* owner, std::function<void()> action) {
    return Streams::EveryFrame(owner, std::move(action));
}
Subscription UtilsPromises::ForEachTime(float period, Counted* owner, std::function<void()> action) {
    return Streams::Interval(period, owner, std::move(action));
}
Subscription UtilsPromises::ForEachSecond(Counted* owner, std::function<void()> action) {
    return ForEachTime(1, owner, std::move(action));
}

void UtilsPromises::SetMainContainer(Component* newHost) {
    host = newHost;
}

void UtilsPromises::StartRoutine(Routine routine) {
    if (host)
        host->StartRoutine(std::move(routine));
    else
        LogWarning("_mb is null");
}
