#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

class AbstractWindow;
class Button;

/// Closes its window when the player taps the button or image on the same object, unless this component is
/// disabled.
class WindowCloser : public Component {
    COMPONENT(WindowCloser, Component)
public:
    /// The window to close; by default the one to which the object belongs.
    Ref<AbstractWindow> ParentWindow;
    void Close();

    void OnStart() override;

private:
    Subscription _click;
};
