#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "social/chat/UserChatMessage.h"

class Text;

/// One entry of the chat on the screen. It follows its message and the players that it names, and goes by
/// itself when the message is no longer to be shown. It is active only while it is in sight.
class UserChatEntryView : public Component {
    COMPONENT(UserChatEntryView, Component)
public:
    float DestroyAnimationTime = 0.3f;
    /// It has faded away, and is to be taken out.
    Event<> FadedOut;
    Event<> Resized;

    void Init(UserChatMessage* message);
    /// False while it fades away.
    bool Shows(const UserChatMessage* message) const { return _message == message && !_isGoing; }

    void OnEnabled() override;
    void OnDisabled() override { _tick.End(); }

protected:
    virtual void OnInit() {}
    virtual void Redraw() = 0;
    /// When it comes into sight, and every second there.
    virtual void OnSecond() {}

    template <class Kind = UserChatMessage>
    Kind& Message() const {
        return static_cast<Kind&>(*_message);
    }
    /// Looks like `own` when the player at this device wrote the message, else like `others`.
    void ShowSender(Text* name, const Material& own, const Material& others) const;
    /// The text of `action`, with the sender's name large in it.
    void ShowHeader(Text* header, const std::string& action) const;

private:
    void Tick();
    void DestroyAnimation();

    Keep<UserChatMessage> _message;
    Subscription _tick;
    bool _isGoing = false;
};
