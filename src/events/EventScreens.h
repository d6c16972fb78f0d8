#pragma once

#include "core/UpCall.h"

class UserEvent;

/// The windows that any live event can have. Promises are resolved when the window has closed.
class EventScreens {
public:
    /// The invitation; its button calls StartEvent.
    static inline ScreenCall<Promise<>(UserEvent*)> ShowEnter;
    /// True as soon as the player presses "play".
    static inline ScreenCall<Promise<bool>(UserEvent*)> ShowInfo;
    /// Until a player who has lost may try again.
    static inline ScreenCall<Promise<>(UserEvent*)> ShowWaitEnter;
};
