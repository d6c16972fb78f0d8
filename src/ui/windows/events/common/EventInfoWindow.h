#pragma once

#include "ui/windows/events/common/EventWindow.h"

class ButtonText;

/// Tells the player about an event. While the event runs, the window's button opens the start window of the
/// next level.
class EventInfoWindow : public EventPosterWindow {
    COMPONENT(EventInfoWindow, EventPosterWindow)
public:
    /// Opens the window. Resolved with true if the player taps the window's button, and otherwise with false.
    static Promise<bool> Of(UserEvent* userEvent);

protected:
    virtual void Init(UserEvent* userEvent);
    virtual void OnPlayButtonClicked();
    void OnTimer() override;
    void OnClose() override { _playPromise.ResolveOnce(false); }

private:
    Ref<ButtonText> _playBtn;
    const Promise<bool> _playPromise = Promise<bool>::Pending();
};
