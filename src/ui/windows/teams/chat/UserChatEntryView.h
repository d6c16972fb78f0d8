#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "social/chat/UserChatMessage.h"

class Text;

/// The base of the views for one entry of the chat. The view is only active while it is in sight.
class UserChatEntryView : public Component {
    COMPONENT(UserChatEntryView, Component)
public:
    float DestroyAnimationTime = 0.3f;
    /// Raised when the view has faded away and must be removed.
    Event<> FadedOut;
    Event<> Resized;

    void Init(UserChatMessage* message);
    /// True if the view belongs to this message and isn't fading away.
    bool Shows(const UserChatMessage* message) const { return _message == message && !_isGoing; }

    void OnEnabled() override;
    void OnDisabled() override { _tick.End(); }

protected:
    virtual void OnInit() {}
    virtual void Redraw() = 0;
    /// Updates what changes with the time. Called every second while the view is in sight.
    virtual void OnSecond() {}

    template <class Kind = UserChatMessage>
    Kind& Message() const {
        return static_cast<Kind&>(*_message);
    }
    /// Shows the sender's name: with the material `own` for the player at this device, else with `others`. A
    /// golden name shines instead.
    void ShowSender(Text* name, const Material& own, const Material& others) const;
    /// Shows the text with the key `action`. The sender's name in it is larger than the other words.
    void ShowHeader(Text* header, const std::string& action) const;

private:
    void Tick();
    void DestroyAnimation();

    Keep<UserChatMessage> _message;
    Subscription _tick;
    bool _isGoing = false;
};
