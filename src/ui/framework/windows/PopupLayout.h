#pragma once

#include "engine/scene/Object.h"

/// Keeps a panel at its own size as long as the screen has room for it.
class BasePopupLayout : public Component {
    COMPONENT(BasePopupLayout, Component)
public:
    void OnUpdate() override;

private:
    float desiredWithd = 0;
    float desiredHeight = 0;
    float xMargins = 0; ///< how much more than the screen it may take at each side; negative: less
    float yMargins = 0;
};

class NotificationLayout : public BasePopupLayout {
    COMPONENT(NotificationLayout, BasePopupLayout)
};
