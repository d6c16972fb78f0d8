#pragma once

#include "engine/scene/Component.h"

class Text;

/// The badge of the teams' tab. A green number counts what the player may ask the team for. If that is
/// nothing, a red number counts gifts and requests in the chat. A green "!" invites players without a team,
/// until CommunityJoinRewardWindow has opened.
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
    NotifyType _lastType = NotifyType::None; ///< the badge's last colour; stays when the badge is hidden
    int _lastOtherCount = -1;
};
