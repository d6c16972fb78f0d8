#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class BasicButton;
class BasicToggle;

/// The small menu at the settings button of a level: switches for music and sound, and a button to leave the
/// level. A press outside closes the menu.
class IngameContextPanel : public Component {
    COMPONENT(IngameContextPanel, Component)

public:
    bool IsShown() const { return _isActive; }
    void Toggle();
    void Show();
    void Hide(bool force = false);

    void OnCreated() override;
    void OnDisabled() override { Hide(true); }

private:
    void Unroll(bool isOpen, float seconds);
    void Exit();

    float _fadeDuration = 0.5f;
    Ref<BasicToggle> _tglMusic, _tglSound;
    Ref<BasicButton> _btnExit;
    Ref<Object> _opener; ///< the settings button; a press on it isn't a press outside the menu
    Vector2 _defaultSize;
    Tween _animation;
    Subscription _pressElsewhere;
    bool _isActive = false;
};
