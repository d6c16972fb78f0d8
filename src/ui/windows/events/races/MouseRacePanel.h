#pragma once

#include "engine/scene/Component.h"

class AbstractAnimationController;
class IconTextHolder;

/// A tape that says what the next win is worth in the mouse's race. It shows only while the player runs in
/// one.
class MouseRacePanel final : public Component {
    COMPONENT(MouseRacePanel, Component)
public:
    static constexpr const char *SKIN_ACTIVE = "lenta_1", *SKIN_INACTIVE = "lenta_2";

    void OnStart() override;

private:
    void Show();

    Ref<AbstractAnimationController> _animator;
    Ref<IconTextHolder> _count;
    float _appearDelay = 0.5f;
};
