#pragma once

#include "engine/scene/Component.h"

class Text;

/// The badge of the teams' tab. Green: the number of things that the player may ask the team for. Red, if
/// there are none: the number of gifts and requests that wait in the chat. A player without a team gets a
/// green "!" until CommunityJoinRewardWindow has appeared.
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
    NotifyType _lastType = NotifyType::None; ///< the colour that the badge shows now
    int _lastOtherCount = -1;
};
