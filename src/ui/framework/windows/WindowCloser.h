#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

class AbstractWindow;
class Button;

/// Makes a tap on its object, a button or an image, close the window around it. Does nothing while it is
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
