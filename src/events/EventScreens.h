#pragma once

#include "core/UpCall.h"

class UserEvent;

/// General windows for live events. Each promise is resolved at the latest when its window has closed.
class EventScreens {
public:
    /// Shows the invitation to an event. Its button calls StartEvent.
    static inline ScreenCall<Promise<>(UserEvent*)> ShowEnter;
    /// Shows a window that explains the event. Resolved with true as soon as the player taps the window's
    /// button.
    static inline ScreenCall<Promise<bool>(UserEvent*)> ShowInfo;
    /// Shows how long a player who has lost must wait before they can join the event again.
    static inline ScreenCall<Promise<>(UserEvent*)> ShowWaitEnter;
};
