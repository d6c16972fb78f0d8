#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <utility>
#include <vector>

class Component;
class Object;

/// Subscriptions to the pointer, to conditions and to countdowns. Each ends with its owner or by
/// `Subscription::End`. If it watches a single object, it also ends with that object.
///
/// "Outside" means outside the object's rectangle on the screen. "Over UI" means that an interface object
/// which catches touches is under the pointer.
class ObservableUtils {
public:
    using Action = std::function<void()>;
    using NumberAction = std::function<void(float)>;

    // --- The pointer, asked once a frame ---

    static Subscription DoWhenClickedOutside(Object* t, Counted* owner, Action a);
    /// Calls the action when the pointer is pressed outside all of these objects.
    static Subscription DoWhenClickedOutside(std::vector<Object*> transforms, Counted* owner, Action a);
    static Subscription DoWhenMouseDown(Object* t, Counted* owner, Action a);
    static Subscription DoWhenMouseScroll(Object* t, Counted* owner, NumberAction a);
    static Subscription DoWhenMouseUpOutside(Object* t, Counted* owner, Action a);
    /// Calls the action when the pointer is released outside the object, but not the first time. The first
    /// release may belong to the press that has opened the object.
    static Subscription DoWhenMouseUpOutsideSkipOne(Object* t, Counted* owner, Action a);
    static Subscription DoWhenMouseDownOutsideOfRectOrNotOverUI(Object* t, Counted* owner, Action a);
    /// Calls the action after a tap outside the object, or where nothing of the interface catches touches.
    /// The action gets the distance between the press and the release.
    static Subscription DoWhenMouseClickOutsideOfRectOrNotOverUI(Object* t, Counted* owner, NumberAction a);

    // --- Taps on a picture or whatever else catches touches ---

    /// Calls the action only if a press of the object lasts no longer than `threshold` seconds. The pointer
    /// may leave the object meanwhile.
    static Subscription OnTapAsObservable(Component* o, Counted* owner, Action action, float threshold);
    /// Calls the action only if the pointer is over the object, or over one of its descendants, when a press
    /// of the object ends.
    static Subscription OnClickAsObservable(Component* o, Counted* owner, Action action);

    // --- Conditions and countdowns ---

    /// Calls `canDoFunc` in each frame, beginning with the next one. The first time that it returns true,
    /// calls the action and ends.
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
    /// Calls `onTimer` at once and then every second. When the game's clock has reached `dueTime`, perhaps at
    /// once, calls `onTimerDone` and stops.
    static Subscription SetupGameTimer(Object* obj, std::int64_t dueTime, Action onTimer, Action onTimerDone);
};
