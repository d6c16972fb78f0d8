#pragma once

#include "ui/windows/events/common/EventWindow.h"

class ButtonText;

/// Says what an event is about, and leads on to the next level while it runs.
class EventInfoWindow : public EventPosterWindow {
    COMPONENT(EventInfoWindow, EventPosterWindow)
public:
    /// True for its button, false when it is closed in another way.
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
