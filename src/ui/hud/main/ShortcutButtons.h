#pragma once

#include "ui/framework/controls/buttons/ButtonText.h"

// Buttons that a template can contain without further code: each sets its own action.

/// A "Play" button, which usually opens the start window of the next level.
class PlayGameButton : public ButtonText {
    COMPONENT(PlayGameButton, ButtonText)
public:
    void OnStart() override;
};

/// A button that selects the menu's main tab.
class MainScreenOpener : public BasicButton {
    COMPONENT(MainScreenOpener, BasicButton)
public:
    void OnStart() override;
};
