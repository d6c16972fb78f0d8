#pragma once

#include "events/UserEvent.h"
#include "ui/framework/windows/AbstractWindow.h"

class ColorableLevelFrame;
class ItemCountView;
class Text;

/// A base class for windows about one live event, with the event's title and the time that is left. The
/// window keeps the event in memory.
class EventWindow : public AbstractWindow, public IEventWindow {
    COMPONENT(EventWindow, AbstractWindow)
public:
    UserEvent* Event() const override { return _userEvent; }
    void ForceClose() override;

protected:
    /// Shows the event's title, and calls OnTimer() now and every second. The first call may already close
    /// the window.
    void Follow(UserEvent* userEvent);
    /// Shows the time that is left of the event. Called every second until the window closes.
    virtual void OnTimer();
    /// True if ForceClose has closed the window, such as before the game is reloaded.
    bool IsForced() const { return _isForced; }

    Ref<Text> _title, _timerText;
    Keep<UserEvent> _userEvent;

private:
    bool _isForced = false;
};

/// The labels and items that lie over an event's scene. EventPosterWindow fills them in.
class ResourcesGenericItemCountTemplate final : public Component {
    COMPONENT(ResourcesGenericItemCountTemplate, Component)
public:
    std::vector<Ref<Text>> Texts;
    std::vector<Ref<ItemCountView>> ItemCounts;
};

/// A base class for windows that present an event by a scene (a picture or an animation) and a text. The
/// window's frame has the event's colour.
class EventPosterWindow : public EventWindow {
    COMPONENT(EventPosterWindow, EventWindow)
protected:
    /// Fills the window with the frame, the scene and the text, and then calls Follow().
    void ShowPoster(UserEvent* userEvent, const std::string& scene, const std::string& text);
    /// Creates a scene from the template at `path`. Null, with an error in the log, if there is no such
    /// template.
    static Object* AddScene(const std::string& path, Object* holder);

    Ref<Text> _infoText;
    Ref<Object> _skeletonGraphicHolder;
    Ref<ColorableLevelFrame> _frame;

private:
    void AddGenericLayer(const UserEvent& userEvent);
};
