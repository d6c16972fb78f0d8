#pragma once

#include "ui/framework/controls/buttons/ButtonText.h"

// Buttons that any tab can carry without code of its own.

/// "Play": leads into the next level.
class PlayGameButton : public ButtonText {
    COMPONENT(PlayGameButton, ButtonText)
public:
    void OnStart() override;
};

/// Brings the main tab to the front.
class MainScreenOpener : public BasicButton {
    COMPONENT(MainScreenOpener, BasicButton)
public:
    void OnStart() override;
};
