/*
 * Turns pointer input, conditions and the game clock into subscriptions that call a given action.
 * Most pointer functions test the pointer once a frame through Watch, which ties the subscription
 * to the object. Taps and clicks instead listen to a helper component that is added to the object
 * on demand and reports finished presses. The countdown runs on the clock's one-second beat and
 * also ticks once before it returns.
 */
#include "foundation/ObservableUtils.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/PointerHandlers.h"
#include "foundation/GameTime.h"

#include <algorithm>

namespace {
/// Follows presses of an object for `OnTapAsObservable` and `OnClickAsObservable`.
class PressEvents : public Component, public PressHandler {
    // GetOrAdd puts one such component on an object, so several tap and click subscriptions share
    // its event and its press time.
    COMPONENT(PressEvents, Component)
public:
    Event<const PointerEvent&> Released;
    double pressTime = 0;

    void OnPointerDown(const PointerEvent&) override { pressTime = Clock::UnscaledTime(); }
    void OnPointerUp(const PointerEvent& event) override {
        // A cancelled press raises nothing, so it counts neither as a tap nor as a click.
        if (!event.cancelled) Released.Raise(event);
    }
};
COMPONENT_FIELDS(PressEvents);

bool PointerInside(const Object& t) {
    // The pointer is converted to the object's own coordinates, because OwnRect is compared there.
    const Vector3 world = Camera::Main().ScreenToWorld(Pointer::Position());
    return t.OwnRect().Contains(t.ToLocal(world));
}

void Call(const ObservableUtils::Action& action) {
    // Calling an empty std::function throws, so a missing action is skipped here.
    if (action) action();
}

/// Calls the action in each frame, as `Streams::EveryFrame` does, but also ends with the object.
template <class F>
Subscription Watch(Object* t, Counted* owner, F action) {
    // The stream uses the bare pointer `t` in each frame, so it must not outlive the object. Tie
    // sees to that.
    return Streams::EveryFrame(owner, [t, action] { action(*t); }).Tie(t);
}
} // namespace

Subscription ObservableUtils::DoWhenClickedOutside(Object* t, Counted* owner, Action a) {
    return DoWhenClickedOutside(std::vector{t}, owner, std::move(a)).Tie(t);
}

Subscription ObservableUtils::DoWhenClickedOutside(std::vector<Object*> transforms, Counted* owner,
                                                   Action a) {
    // The list is held as Refs because no single object ends this subscription. Null entries are
    // passed over, so with none left, every press counts as outside.
    const std::vector<Ref<Object>> watched(transforms.begin(), transforms.end());
    return Streams::EveryFrame(owner, [watched, a] {
        if (Pointer::Pressed() &&
            std::ranges::none_of(watched, [](Object* t) { return t && PointerInside(*t); }))
            Call(a);
    });
}

Subscription ObservableUtils::DoWhenMouseDown(Object* t, Counted* owner, Action a) {
    return Watch(t, owner, [a](Object&) {
        if (Pointer::Pressed()) Call(a);
    });
}

Subscription ObservableUtils::DoWhenMouseScroll(Object* t, Counted* owner, NumberAction a) {
    return Watch(t, owner, [a](Object&) {
        if (const float steps = Pointer::WheelSteps(); steps != 0) a(steps);
    });
}

Subscription ObservableUtils::DoWhenMouseUpOutside(Object* t, Counted* owner, Action a) {
    return Watch(t, owner, [a](Object& object) {
        if (Pointer::Released() && !PointerInside(object)) Call(a);
    });
}

Subscription ObservableUtils::DoWhenMouseUpOutsideSkipOne(Object* t, Counted* owner, Action a) {
    return DoWhenMouseUpOutside(t, owner, [a, skipped = false]() mutable {
        // std::exchange returns the old value: false at the first release outside, true from the
        // second on. The flag belongs to this one subscription.
        if (std::exchange(skipped, true)) Call(a);
    });
}

Subscription ObservableUtils::DoWhenMouseDownOutsideOfRectOrNotOverUI(Object* t, Counted* owner, Action a) {
    return Watch(t, owner, [a](Object& object) {
        // A press inside the rectangle still calls the action if no interface object catches it
        // there.
        if (Pointer::Pressed() && !(Pointer::OverInterface() && PointerInside(object))) Call(a);
    });
}

Subscription ObservableUtils::DoWhenMouseClickOutsideOfRectOrNotOverUI(Object* t, Counted* owner,
                                                                       NumberAction a) {
    return Watch(t, owner, [a](Object& object) {
        if (!Pointer::Released()) return;
        const float distance = Pointer::Stray();
        const auto reach = static_cast<float>(Screen::DragThreshold());
        // A pointer that has moved as far as the drag threshold or farther counts as dragging, not
        // as a click.
        if (distance < reach && !(Pointer::OverInterface() && PointerInside(object))) a(distance);
    });
}

Subscription ObservableUtils::OnTapAsObservable(Component* o, Counted* owner, Action action,
                                                float threshold) {
    auto* events = o->Owner()->GetOrAdd<PressEvents>();
    return events->Released
        .Add(owner,
             [events, action, threshold](const PointerEvent&) {
                 // Both times are unscaled, so slowing the game does not lengthen a tap. With a
                 // threshold of 0.3, a press at 10.0 released at 10.2 counts.
                 if (Clock::UnscaledTime() - events->pressTime <= threshold) Call(action);
             })
        .Tie(o);
}

Subscription ObservableUtils::OnClickAsObservable(Component* o, Counted* owner, Action action) {
    auto* events = o->Owner()->GetOrAdd<PressEvents>();
    return events->Released
        .Add(owner,
             [o, action](const PointerEvent& event) {
                 const Object* own = o->Owner();
                 // Nothing may be under the pointer at the release, in which case `under` is null
                 // and there is no click.
                 if (event.under && (event.under == own || event.under->IsBelow(own))) Call(action);
             })
        .Tie(o);
}

Subscription ObservableUtils::TryEachFrame(Counted* owner, std::function<bool()> canDoFunc,
                                           Action onCanDoAction) {
    return Streams::OnceWhenTrue(owner, std::move(canDoFunc), [onCanDoAction] { Call(onCanDoAction); });
}

Subscription ObservableUtils::DoOnceWhenPredicateTrue(Counted* owner, std::function<bool()> predicate,
                                                      Action doAction) {
    return TryEachFrame(owner, std::move(predicate), std::move(doAction));
}

Subscription ObservableUtils::SetupGameTimer(Object* obj, std::int64_t dueTime, Action onTimer,
                                             Action onTimerDone) {
    // Holds on to the object until the function returns, because the first tick below runs
    // callbacks from outside.
    const Keep<Object> keep(obj);
    // A flag, because a subscription that its own action captures would keep itself in memory.
    const auto isOver = std::make_shared<bool>();
    const auto tick = [isOver, dueTime, onTimer, onTimerDone] {
        // Once the countdown is over, further beats of the clock do nothing.
        if (*isOver) return;
        // The last tick calls both actions, `onTimer` first. With a due time of 100 and a start at
        // 98, ticks at 98, 99 and 100 call `onTimer` three times and then `onTimerDone` once.
        Call(onTimer);
        *isOver = GameTime::Now() >= dueTime;
        if (*isOver) Call(onTimerDone);
    };
    const Subscription timer = GameTime::EverySecond(obj, tick);
    tick();
    return timer;
}
