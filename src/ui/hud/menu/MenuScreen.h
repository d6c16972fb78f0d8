#pragma once

#include "engine/scene/Object.h"

/// One tab of the menu, as large as the screen. It is active only while some of it can be seen.
class MenuScreen : public Component {
    COMPONENT(MenuScreen, Component)
public:
    bool IsShowed = false;

    /// Called when the tab comes into view, even if it only slides past. Code that needs the player to stop
    /// at this tab waits for MenuSlider::WaitOnScreenSelect.
    virtual void OnShow();
    virtual void OnHide();
    /// Called when the menu has stopped at this tab. Not called for the leftmost tab.
    virtual void OnSwipeToComplete() {}

    void SetWidth(float width) { Owner()->SetWidth(width); }
};
