#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

class AbstractWindow;
class Button;

/// Makes what it sits on, a button or any picture, close the window around it. Switched off, it does nothing.
class WindowCloser : public Component {
    COMPONENT(WindowCloser, Component)
public:
    /// The nearest window above unless set.
    Ref<AbstractWindow> ParentWindow;
    void Close();

    void OnStart() override;

private:
    Subscription _click;
};
