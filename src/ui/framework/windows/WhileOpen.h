#pragma once

#include "engine/ui/Pointer.h"
#include "foundation/GameTime.h"

class Component;

/// Keeps what a window offers true while it stays open and the world goes on. Nothing changes while another
/// window covers it, nor while the player touches it or waits for something that they have set off there.
class WhileOpen {
public:
    /// Tells `show` what `ask` says: now, and again when that has become something else. `ask` is called each
    /// second, so it looks at the model, and never asks the server. A tap that is on its way as something
    /// changes does nothing.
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
