#pragma once

#include "ui/windows/events/common/EventWindow.h"

class ButtonText;

/// Invites the player to an event. The window closes when the event's time is up.
class EventEnterWindow : public EventPosterWindow {
    COMPONENT(EventEnterWindow, EventPosterWindow)
public:
    static EventEnterWindow* Of(UserEvent* userEvent);

protected:
    virtual void Init(UserEvent* userEvent);
    void OnTimer() override;
    virtual void OnPlayButtonClicked();

    Ref<ButtonText> _playBtn;

    /// Tells the player to tap the "play" button in order to take part.
    Ref<Text> _joinHint;

private:
    Ref<ItemCountView> _startReward;
};
