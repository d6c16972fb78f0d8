#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/controls/lists/PrototypeList.h"

class CanvasGroup;
class UserAvatarView;
class UserData;
class UserHungerBase;

/// The pictures of the player and some other players, on the shelves of the hot kitchen. After a level, each
/// picture either jumps up or falls into the fire.
class FireHungerCrowd final : public Component {
    COMPONENT(FireHungerCrowd, Component)
public:
    static constexpr float WAIT_BEFORE_JUMP = 0.1f;

    /// The index of the shelf that belongs to a score. The number of shelves is fixed, so in a long round
    /// several scores share one.
    int PlatformOf(const UserHungerBase& hunger, int score) const;

    /// Places the players' pictures on the shelf for LastSeenScore. The pictures stay invisible until
    /// ShowUsers().
    void SetupUsers(const UserHungerBase& hunger);
    void ShowUsers();
    void PlayJump(const UserHungerBase& hunger);

private:
    UserAvatarView* AddAvatar(const UserData* user, const Object* place);
    void MoveTargetsTo(int platform);
    void Jump(Object* avatar, const Object* place, float delay);
    void Fall(Object* avatar, float delay);
    Tween Fly(Object* avatar, Vector3 target, float apexShare, float seconds, float delay);

    std::vector<Ref<Object>> _jumpPositions;
    Ref<Object> _avatarTargetGroup;
    Ref<Object> _userAvatarTarget;
    /// Positions of the other players, from the front to the back.
    std::vector<Ref<Object>> _botAvatarsTarget;
    Ref<Object> _loseAvatarsTargetMin, _loseAvatarsTargetMax;
    Ref<CanvasGroup> _userAvatarCanvasGroup;
    Ref<UserAvatarView> _userAvatarTemplate;

    Ref<UserAvatarView> _userAvatar;
    std::vector<Ref<UserAvatarView>> _botAvatars;
};
