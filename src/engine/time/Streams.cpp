/*
 * Calls functions every frame or at intervals of scaled time, and resolves promises that wait for
 * a number of frames. `Start` adds a stream to one of two lists and returns a subscription that
 * shares it. The tick functions go through the lists, call the streams that are due, and remove
 * ended ones afterwards. Actions may start or end streams during a tick, so nothing is erased
 * while `Tick` goes through its list.
 */
#include "engine/time/Streams.h"

#include "engine/core/Log.h"
#include "engine/time/Clock.h"

#include <algorithm>

namespace {
struct Stream : ListenerBase {
    std::function<void()> action;
    // A stream is first called in a later frame than this one, even if it starts before the tick
    // of its own frame.
    std::int64_t born = Clock::Frame();
    double period = 0;
    double next = 0;
};
struct FrameWait {
    Promise<> promise;
    std::int64_t frame;
};
std::vector<std::shared_ptr<Stream>> everyFrame, intervals;
std::vector<FrameWait> frameWaits;

Subscription Start(std::vector<std::shared_ptr<Stream>>& list, OwnerRef owner, std::function<void()> action,
                   double period) {
    auto stream = std::make_shared<Stream>();
    stream->owner = static_cast<Counted*>(owner);
    // Records that there was an owner, which an owner reference that has become empty no longer
    // shows.
    stream->owned = owner != nullptr;
    stream->action = std::move(action);
    stream->period = period;
    stream->next = Clock::Time() + period;
    list.push_back(stream);
    return Subscription(std::move(stream));
}

void Call(const std::shared_ptr<Stream>& stream) {
    // Keeps the owner's memory until the action returns, even if the action gives up the last
    // other reference to it.
    const Keep<Counted> owner(stream->owner.Get());
    try {
        stream->action();
    } catch (...) {
        LogException("A stream", Failure::Current());
    }
}

/// Removes ended streams from the list. Clears the action of each, because it may hold the stream's own
/// subscription. The actions are destroyed last, because their destructors may start other streams.
void DropEnded(std::vector<std::shared_ptr<Stream>>& list) {
    std::vector<std::function<void()>> ended;
    std::erase_if(list, [&](const auto& stream) {
        if (stream->Alive()) return false;
        ended.push_back(std::exchange(stream->action, nullptr));
        return true;
    });
}

template <class Due>
void Tick(std::vector<std::shared_ptr<Stream>>& list, Due due) {
    bool ended = false;
    // The count is taken beforehand, so streams added by an action wait for a later tick. An index
    // stays valid when such an addition makes the vector reallocate.
    for (std::size_t i = 0, count = list.size(); i < count; ++i) {
        // A copy, not a reference, because the list's storage may move during the call.
        const std::shared_ptr<Stream> stream = list[i];
        if (!stream->Alive())
            ended = true;
        else if (stream->born < Clock::Frame() && due(*stream))
            Call(stream);
    }
    // A stream that ends during its own call is noticed and removed at the next tick.
    if (ended) DropEnded(list);
}

void ResolveFrameWaits() {
    if (frameWaits.empty()) return;
    // The waits that are over leave the list before they are resolved, because the code that waited may call
    // NextFrame again.
    const auto isEarly = [](const FrameWait& wait) { return wait.frame > Clock::Frame(); };
    // The stable partition lets waits that end in the same frame resolve in the order in which
    // they were requested.
    const auto ready = std::stable_partition(frameWaits.begin(), frameWaits.end(), isEarly);
    const std::vector<FrameWait> over(std::make_move_iterator(ready),
                                      std::make_move_iterator(frameWaits.end()));
    frameWaits.erase(ready, frameWaits.end());
    for (const FrameWait& wait : over) wait.promise.ResolveOnce();
}
} // namespace

Subscription Streams::EveryFrame(OwnerRef owner, std::function<void()> action) {
    return Start(everyFrame, owner, std::move(action), 0);
}

Subscription Streams::Interval(double seconds, OwnerRef owner, std::function<void()> action) {
    return Start(intervals, owner, std::move(action), seconds);
}

Subscription Streams::NowAndInterval(double seconds, OwnerRef owner, std::function<void()> action) {
    // The first call below doesn't go through `Call`, so the owner is kept here. An error thrown
    // by that first call reaches the caller and isn't logged here.
    const Keep<Counted> keep(owner);
    const Subscription subscription = Interval(seconds, owner, action);
    if (subscription.Active()) action();
    return subscription;
}

Subscription Streams::OnceWhenTrue(OwnerRef owner, std::function<bool()> condition,
                                   std::function<void()> action) {
    // The action needs its own subscription, which exists only after `EveryFrame` returns, so both
    // share this slot and it is filled afterwards.
    const auto own = std::make_shared<Subscription>();
    *own = EveryFrame(owner, [own, condition = std::move(condition), action = std::move(action)] {
        if (!condition()) return;
        // The stream is ended before the action runs, so an action that throws isn't repeated in
        // the next frame. Emptying the slot also breaks the cycle between the stream and its
        // action.
        const Subscription once = std::exchange(*own, {});
        Subscription(once).End();
        action();
    });
    return *own;
}

Promise<> Streams::NextFrame(int n) {
    if (n < 1) return Promise<>::Resolved();
    // With n = 1 the promise is resolved by the next frame's `TickFrames`, even if this frame's is
    // still to come.
    frameWaits.push_back({Promise<>::Pending(), Clock::Frame() + n});
    return frameWaits.back().promise;
}

void Streams::TickFrames() {
    Tick(everyFrame, [](Stream&) { return true; });
    ResolveFrameWaits();
}

void Streams::TickIntervals() {
    const double now = Clock::Time();
    Tick(intervals, [now](Stream& stream) {
        if (stream.next > now) return false;
        // Counting from the planned time keeps the rhythm steady. After a long frame, missed calls
        // don't pile up: with a period of 1, due at 5 and called at 8.5, the next is due at 8.5
        // and not at 6.
        stream.next = std::max(stream.next + stream.period, now);
        return true;
    });
}

void Streams::Reset() {
    // Clears each list repeatedly, because destructors may start further streams and waits.
    for (auto* list : {&everyFrame, &intervals})
        while (!list->empty())
            for (const auto& stream : std::exchange(*list, {})) stream->action = nullptr;
    while (!frameWaits.empty()) std::vector<FrameWait>().swap(frameWaits);
}
