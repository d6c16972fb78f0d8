#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <utility>
#include <vector>

class Component;
class Object;

/// Recurring checks as subscriptions: a press outside a panel, a tap on a picture, a condition that comes
/// true, a countdown. Each ends with its owner, with the object it watches, or by its Subscription.
///
/// "Outside" means outside the object's rectangle on the screen. "Over the interface" means that anything of
/// the interface that catches touches lies under the pointer.
class ObservableUtils {
public:
    using Action = std::function<void()>;
    using NumberAction = std::function<void(float)>;

    // --- The pointer, asked once a frame ---

    static Subscription DoWhenClickedOutside(Object* t, Counted* owner, Action a);
    /// Outside all of them.
    static Subscription DoWhenClickedOutside(std::vector<Object*> transforms, Counted* owner, Action a);
    static Subscription DoWhenMouseDown(Object* t, Counted* owner, Action a);
    static Subscription DoWhenMouseScroll(Object* t, Counted* owner, NumberAction a);
    static Subscription DoWhenMouseUpOutside(Object* t, Counted* owner, Action a);
    /// For a panel that opens by the very press whose release comes next.
    static Subscription DoWhenMouseUpOutsideSkipOne(Object* t, Counted* owner, Action a);
    static Subscription DoWhenMouseDownOutsideOfRectOrNotOverUI(Object* t, Counted* owner, Action a);
    /// On the release of a press that moved too little for a drag; the action gets the distance.
    static Subscription DoWhenMouseClickOutsideOfRectOrNotOverUI(Object* t, Counted* owner, NumberAction a);

    // --- Taps on a picture or whatever else catches touches ---

    /// Released within so many seconds, wherever the pointer is then.
    static Subscription OnTapAsObservable(Component* o, Counted* owner, Action action, float threshold);
    /// Released over the same object or something inside it.
    static Subscription OnClickAsObservable(Component* o, Counted* owner, Action action);

    // --- Conditions and countdowns ---

    /// Asked once a frame, from the next one on; the action runs once.
    static Subscription TryEachFrame(Counted* owner, std::function<bool()> canDoFunc, Action onCanDoAction);
    template <class F, class A>
    static Subscription TryGetEachFrame(Counted* owner, F canDoFunc, A onCanDoAction) {
        const auto found = std::make_shared<std::invoke_result_t<F>>();
        return TryEachFrame(
            owner, [found, canDoFunc] { return (*found = canDoFunc()).has_value(); },
            [found, onCanDoAction] { onCanDoAction(**found); });
    }
    static Subscription DoOnceWhenPredicateTrue(Counted* owner, std::function<bool()> predicate,
                                                Action doAction);
    /// Calls onTimer now and every second, and once onTimerDone when the game clock has reached the time,
    /// perhaps now.
    static Subscription SetupGameTimer(Object* obj, std::int64_t dueTime, Action onTimer, Action onTimerDone);
};
