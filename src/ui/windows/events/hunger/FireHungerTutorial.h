#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class BasicButton;
class CanvasGroup;
class SkeletonGraphicAnimationController;
class UserAvatarView;

/// An animated tutorial over the window of the hot kitchen.
class FireHungerTutorial final : public Component {
    COMPONENT(FireHungerTutorial, Component)
public:
    /// Plays the steps, and waits for a tap after each. Resolved after the last tap.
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
    std::vector<Ref<CanvasGroup>> _tutorTextCanvas; ///< the text of each step
    Ref<Object> _prompt;
    Promise<> _tap;
};
