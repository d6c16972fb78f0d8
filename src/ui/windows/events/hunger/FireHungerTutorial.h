#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class BasicButton;
class CanvasGroup;
class SkeletonGraphicAnimationController;
class UserAvatarView;

/// A little play in three acts that lies over the hot kitchen when it is opened for the first time.
class FireHungerTutorial final : public Component {
    COMPONENT(FireHungerTutorial, Component)
public:
    /// Each act waits for a tap; resolved after the last one.
    Promise<> Play();

    void OnCreated() override;
    void OnLateUpdate() override;
    void OnDestroyed() override { _tap.Abandon(); }

private:
    Promise<> PlayStep(int step);
    Promise<> NextTap();

    Ref<SkeletonGraphicAnimationController> _tutorAnim;
    Ref<UserAvatarView> _tutorUserAvatar;
    Ref<BasicButton> _tutorButton;
    std::vector<Ref<CanvasGroup>> _tutorTextCanvas; ///< one for each act
    Ref<Object> _prompt;
    Promise<> _tap;
};
