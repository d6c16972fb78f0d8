#pragma once

#include "events/UserEvent.h"
#include "ui/framework/windows/AbstractWindow.h"

class ColorableLevelFrame;
class ItemCountView;
class Text;

/// The base of the windows about one live event: its title, and a countdown that follows the clock. The event
/// stays in memory as long as the window, also when its registry drops it meanwhile.
class EventWindow : public AbstractWindow, public IEventWindow {
    COMPONENT(EventWindow, AbstractWindow)
public:
    UserEvent* Event() const override { return _userEvent; }
    void ForceClose() override;

protected:
    /// Ends with the first OnTimer, which may close the window.
    void Follow(UserEvent* userEvent);
    /// Every second until the window closes; shows the time left.
    virtual void OnTimer();
    /// The game has closed it, for a reload or a level, and not the player. Then nothing should follow: the
    /// icon leads back to whatever is left to do.
    bool IsForced() const { return _isForced; }

    Ref<Text> _title, _timerText;
    Keep<UserEvent> _userEvent;

private:
    bool _isForced = false;
};

/// The root of a layer over an event's scene, which the event fills with texts and rewards of its own.
class ResourcesGenericItemCountTemplate final : public Component {
    COMPONENT(ResourcesGenericItemCountTemplate, Component)
public:
    std::vector<Ref<Text>> Texts;
    std::vector<Ref<ItemCountView>> ItemCounts;
};

/// One that is made of nothing but the event's data: a frame in its colour, a scene and a text. The template
/// is Events/Poster; scenes are 540 x 400.
class EventPosterWindow : public EventWindow {
    COMPONENT(EventPosterWindow, EventWindow)
protected:
    /// Ends with Follow.
    void ShowPoster(UserEvent* userEvent, const std::string& scene, const std::string& text);
    /// Null, with a log line, when there is no such template.
    static Object* AddScene(const std::string& path, Object* holder);

    Ref<Text> _infoText;
    Ref<Object> _skeletonGraphicHolder;
    Ref<ColorableLevelFrame> _frame;

private:
    void AddGenericLayer(const UserEvent& userEvent);
};
