#pragma once

#include "engine/scene/Object.h"

/// One tab of the menu, as large as the screen. It is inactive while the menu rests at another tab.
class MenuScreen : public Component {
    COMPONENT(MenuScreen, Component)
public:
    bool IsShowed = false;

    /// Called when the tab comes into view, even if it only slides past.
    virtual void OnShow();
    virtual void OnHide();
    /// Called when the menu has stopped at this tab. Not called for the leftmost tab.
    virtual void OnSwipeToComplete() {}

    void SetWidth(float width) { Owner()->SetWidth(width); }
};
