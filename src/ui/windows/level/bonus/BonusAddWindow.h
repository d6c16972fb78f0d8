#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class AbstractAnimationController;
class ParticleSystem;

/// Shows the hole from which the bombs of a winning streak rise at the start of a level. The level controls
/// each step through BonusOverlay.
class BonusAddWindow : public AbstractWindow {
    COMPONENT(BonusAddWindow, AbstractWindow)
public:
    static constexpr float IDLE_TIME = 0.4f;

    static BonusAddWindow* Of();

    Vector3 SpawnPosition() const { return _spawnPoint->Position(); }
    Promise<> GlowStart();
    Promise<> GlowPulse();
    Promise<> PlayExplosion();
    void GlowEnd();

protected:
    void OnAwake() override { CanClose = CanCloseByBackButton = false; }
    TweenSequence GetAppearAnimation() override;
    TweenSequence GetCloseAnimation() override;

private:
    Ref<Object> _spawnPoint;
    Ref<AbstractAnimationController> _fxGlow, _hole;
    Ref<ParticleSystem> _fxExplosion;
    float _fadeInDuration = 0.25f;
    float _fadeOutDuration = 0.5f;
};
