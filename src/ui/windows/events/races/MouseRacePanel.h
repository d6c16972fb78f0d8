#pragma once

#include "engine/scene/Component.h"

class AbstractAnimationController;
class IconTextHolder;

/// A label in the mouse race's window: how many points the next won level brings.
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
