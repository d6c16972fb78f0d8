#pragma once

#include "engine/scene/Object.h"

/// Gives a panel its desired size, or a smaller one if the screen has no room for that.
class BasePopupLayout : public Component {
    COMPONENT(BasePopupLayout, Component)
public:
    void OnUpdate() override;

private:
    float desiredWithd = 0;
    float desiredHeight = 0;
    /// How far the panel may extend beyond the left and right sides of the screen.
    float xMargins = 0;
    float yMargins = 0;
};

class NotificationLayout : public BasePopupLayout {
    COMPONENT(NotificationLayout, BasePopupLayout)
};
