/*
 * Plays a short scene with a sound, a title and an animated figure, and closes itself when the
 * figure's animation ends. `OnAwake` takes a lock and hides the title and the figure, and
 * `OnAnimationEnd` shows them and starts the fades. The lock lasts until the window closes or is
 * destroyed.
 */
#include "ui/windows/menu/places/LocationCongratsWindow.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(LocationCongratsWindow, FIELD(title), FIELD(titleText), FIELD(chief), FIELD(back),
                 FIELD(animTimeOut));

static constexpr float FadeSeconds = 0.4f;

LocationCongratsWindow* LocationCongratsWindow::Of() {
    return Game::Windows->ScreenChange<LocationCongratsWindow>(OtherWindows::Minimize);
}

void LocationCongratsWindow::OnAwake() {
    _lock = Locker::Hold("LOC_CONGRATS");
    if (Game::Sound) Game::Sound->PlaySoundCutTheRibbon();
    titleText->Set(Game::Localize("location_reopened"));
    title->SetActive(false);
    chief->SetActive(false);
}

void LocationCongratsWindow::OnAnimationEnd() {
    AbstractWindow::OnAnimationEnd();
    title->SetActive(true);
    chief->SetActive(true);
    // The window can be gone by the time the animation ends, hence the check in the callback.
    AnimationControllerFactory::CreateAnimationController(chief)->Play("cur").Then(this, [this] {
        if (Exists()) Close();
    });
    auto* heading = AnimationControllerFactory::CreateAnimationController(title);
    heading->PlaySequence({"in", "idle"}, true);
    DelayedCall::Tied(heading, animTimeOut, [heading] { heading->Play("out"); }).Unscaled();
    // The window has no opening or closing animation, so its dark background fades in here, and fades out
    // while the cook still leaves.
    FadeTween(back.Get(), back->color.a, FadeSeconds).From(0.f).Unscaled();
    // Begins when the title leaves, so with the default `animTimeOut` it runs from 2 to 2.4
    // seconds.
    FadeTween(canvasGroup.Get(), 0, FadeSeconds).Delay(animTimeOut).Ease(Easing::InQuad).Unscaled();
}

void LocationCongratsWindow::OnDestroyed() {
    // Covers a window that is destroyed without passing through `OnClose`.
    _lock.Release();
    AbstractWindow::OnDestroyed();
}
