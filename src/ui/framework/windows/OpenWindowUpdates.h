#pragma once

#include "engine/ui/Pointer.h"
#include "foundation/GameTime.h"

class Component;

/// Updates an open window when what it shows has changed. Waits while the player touches the screen or can't
/// use the window.
class OpenWindowUpdates {
public:
    /// Calls `show` with the result of `ask`: at once, and again whenever the result has changed. `ask` is
    /// called every second, so it must not send a request.
    template <class Ask, class Show>
    static Subscription Follow(Component* owner, Ask ask, Show show) {
        auto shown = ask();
        show(shown);
        return EverySecond(owner, [ask, show, shown]() mutable {
            auto now = ask();
            if (now == shown) return;
            shown = std::move(now);
            Pointer::IgnoreTapsOnTheirWay();
            show(shown);
        });
    }
    static Subscription EverySecond(Component* owner, std::function<void()> action);
};
