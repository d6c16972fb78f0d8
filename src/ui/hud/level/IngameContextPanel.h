#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class BasicButton;
class BasicToggle;

/// Unrolls from the settings button of a level: music, sound, and the way out. A press elsewhere closes it.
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
    Ref<Object> _opener; ///< a press on it doesn't count as one elsewhere
    Vector2 _defaultSize;
    Tween _animation;
    Subscription _pressElsewhere;
    bool _isActive = false;
};
