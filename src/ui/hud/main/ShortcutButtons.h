#pragma once

#include "ui/framework/controls/buttons/ButtonText.h"

// Buttons that a template can contain without further code: each sets its own action.

/// A "Play" button with the same action as the main tab's play button.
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
