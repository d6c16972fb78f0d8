/*
 * Connects the level's BonusOverlay requests to the window and plays the glow, the explosion and
 * the hole's animation. Each request looks up the open window again, so no pointer is kept that
 * could outlive it. The window opens with closing disabled, and GlowEnd is the step that enables
 * it.
 */
#include "ui/windows/level/bonus/BonusAddWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/AbstractAnimationController.h"
#include "gameplay/level/LevelScreens.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(BonusAddWindow, FIELD(_spawnPoint), FIELD(_fxGlow), FIELD(_hole), FIELD(_fxExplosion),
                 FIELD(_fadeInDuration), FIELD(_fadeOutDuration));

namespace {
BonusAddWindow* Open() {
    return Game::Windows->GetOpenWindow<BonusAddWindow>();
}

/// Calls the window's function `Step` if the window is open, and otherwise resolves at once.
template <auto Step>
Promise<> IfOpen() {
    // Without a window the step counts as done, so a level that waits for it can go on.
    return Open() ? (Open()->*Step)() : Promise<>::Resolved();
}

// Defined for its initializers, which register an answer for each request. GlowPulse is wrapped in
// a lambda that drops its promise, so the level cannot wait for it. SpawnPosition gives the zero
// vector if the window is not open.
const bool KNOWN[] = {
    BonusOverlay::Open.Answer([] { BonusAddWindow::Of(); }),
    BonusOverlay::GlowStart.Answer(IfOpen<&BonusAddWindow::GlowStart>),
    BonusOverlay::GlowPulse.Answer([] { IfOpen<&BonusAddWindow::GlowPulse>(); }),
    BonusOverlay::SpawnPosition.Answer([] { return Open() ? Open()->SpawnPosition() : Vector3(); }),
    BonusOverlay::PlayExplosion.Answer(IfOpen<&BonusAddWindow::PlayExplosion>),
    BonusOverlay::GlowEnd.Answer([] {
        if (Open()) Open()->GlowEnd();
    }),
    BonusOverlay::ForceClose.Answer([] {
        if (Open()) Open()->ForceClose();
    }),
};
} // namespace

BonusAddWindow* BonusAddWindow::Of() {
    return Game::Windows->ScreenChange<BonusAddWindow>(OtherWindows::Minimize);
}

Promise<> BonusAddWindow::GlowStart() {
    _fxGlow->Owner()->SetActive(true);
    return _fxGlow->Play("appear");
}

Promise<> BonusAddWindow::GlowPulse() {
    return _fxGlow->Play("idle", true);
}

// Clears particles left from an earlier explosion before playing. The promise depends on IDLE_TIME
// alone, so it resolves after 0.4 s however long the effect lasts.
Promise<> BonusAddWindow::PlayExplosion() {
    _fxExplosion->Clear();
    _fxExplosion->Play();
    return Utils::Wait(IDLE_TIME);
}

void BonusAddWindow::GlowEnd() {
    _fxGlow->Play("collect");
    _hole->PlaySequence({"st_0-1", "st_1"}, true);
    // Lifts the lock set in OnAwake. This happens as soon as the closing animations are started,
    // without waiting for them to end.
    CanClose = CanCloseByBackButton = true;
}

// Unfolds the content from zero height at full width, while the window fades in over the same
// time.
TweenSequence BonusAddWindow::GetAppearAnimation() {
    return TweenSequence(this)
        .Append(ScaleTween(Content(), 1, _fadeInDuration).From(Vector3(1, 0, 1)).Ease(Easing::OutSine))
        .Join(FadeTween(canvasGroup.Get(), 1, _fadeInDuration).From(0.f).Ease(Easing::OutSine));
}

// Slides the content to y = -1000 during the fade. OnlyY keeps its x, so the 0 in the target has
// no effect.
TweenSequence BonusAddWindow::GetCloseAnimation() {
    return TweenSequence(this)
        .Append(LocalMoveTween(Content(), {0, -1000}, _fadeOutDuration).OnlyY().Ease(Easing::OutSine))
        .Join(FadeTween(canvasGroup.Get(), 0, _fadeOutDuration).Ease(Easing::OutSine));
}
