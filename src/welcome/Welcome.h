#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

#include <vector>

class Button;

// What the welcome scene needs beside the engine's own components. It goes when the game has a start of its
// own.

/// Squashes its object under the finger, with a click.
class WelcomeButton final : public Component, public PressHandler {
    COMPONENT(WelcomeButton, Component)

public:
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;

private:
    AudioClip _sound;
    Tween _tween;
};

/// Lets a hundred pictures fall into a heap, and once more with every click of its button.
class WelcomeRain final : public Component {
    COMPONENT(WelcomeRain, Component)

public:
    void OnStart() override;

private:
    void Fall();

    Ref<Button> _again;
    std::vector<Picture> _pictures;
    std::vector<Ref<Object>> _fallen;
};
