#pragma once

#include "engine/scene/Object.h"

/// One tab of the menu, as large as the screen. It is active only while some of it can be seen.
class MenuScreen : public Component {
    COMPONENT(MenuScreen, Component)
public:
    bool IsShowed = false;

    /// It is about to slide into view, maybe only on the way to another one. What is to happen because the
    /// player has opened it waits for MenuSlider::WaitOnScreenSelect.
    virtual void OnShow();
    virtual void OnHide();
    /// The strip has come to rest on it.
    virtual void OnSwipeToComplete() {}

    void SetWidth(float width) { Owner()->SetWidth(width); }
};
