#pragma once

#include "ui/windows/events/common/EventWindow.h"

/// Counts down until a player who has lost in an event may try again. Closes when the time is up.
class EventWaitEnterWindow : public EventPosterWindow {
    COMPONENT(EventWaitEnterWindow, EventPosterWindow)
public:
    static EventWaitEnterWindow* Of(UserEvent* userEvent);

protected:
    virtual void Init(UserEvent* userEvent);
    void OnTimer() override;
};
