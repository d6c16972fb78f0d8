#pragma once

#include "engine/scene/Component.h"

class Text;

/// The badge of the teams' tab: green for what the player may ask for, else red for what waits in the chat.
/// For a player who has never looked at the teams it is a green "!".
class NotifyChat : public Component {
    COMPONENT(NotifyChat, Component)
public:
    enum class NotifyType { None = 0, Green = 1, Red = 2 };

    void OnStart() override;

private:
    void Recompute();
    void UpdateNotify(NotifyType type, const std::string& text);

    Ref<Object> _badge, _bgGreen, _bgRed;
    Ref<Text> _text;
    NotifyType _lastType = NotifyType::None; ///< that the disks show
    int _lastOtherCount = -1;
};
