#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "social/chat/UserChatMessage.h"

class Text;

/// The base of the views for one entry of the chat. The view shows changes of its message and of the players
/// in it, and fades away when the chat must no longer show the message. It is only active while it is in
/// sight.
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
    /// Updates what changes with the time. Called when the view comes into sight, and every second while it
    /// is there.
    virtual void OnSecond() {}

    template <class Kind = UserChatMessage>
    Kind& Message() const {
        return static_cast<Kind&>(*_message);
    }
    /// Shows the sender's name. A golden name shines; any other has the material `own` if the player at this
    /// device has sent the message, else `others`.
    void ShowSender(Text* name, const Material& own, const Material& others) const;
    /// Shows the text with the key `action`, and in it the sender's name in large letters.
    void ShowHeader(Text* header, const std::string& action) const;

private:
    void Tick();
    void DestroyAnimation();

    Keep<UserChatMessage> _message;
    Subscription _tick;
    bool _isGoing = false;
};
