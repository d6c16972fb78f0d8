#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/controls/lists/PrototypeList.h"

class CanvasGroup;
class UserAvatarView;
class UserData;
class UserHungerBase;

/// The player and the faces around them on the shelves of the hot kitchen. At each step most of them jump to
/// the next shelf, and some into the fire.
class FireHungerCrowd final : public Component {
    COMPONENT(FireHungerCrowd, Component)
public:
    static constexpr float WAIT_BEFORE_JUMP = 0.1f;

    /// The shelf of a score; the steps of a longer or shorter contest are spread over the same shelves.
    int PlatformOf(const UserHungerBase& hunger, int score) const;

    /// As the player last saw them, and not shown yet.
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
    std::vector<Ref<Object>> _botAvatarsTarget; ///< from the front to the back
    Ref<Object> _loseAvatarsTargetMin, _loseAvatarsTargetMax;
    Ref<CanvasGroup> _userAvatarCanvasGroup;
    Ref<UserAvatarView> _userAvatarTemplate;

    Ref<UserAvatarView> _userAvatar;
    std::vector<Ref<UserAvatarView>> _botAvatars;
};
