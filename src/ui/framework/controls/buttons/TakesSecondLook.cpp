#include "ui/framework/controls/buttons/TakesSecondLook.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"

COMPONENT_FIELDS(TakesSecondLook);

void TakesSecondLook::OnEnabled() {
    _group = Owner()->GetOrAdd<CanvasGroup>();
    WaitUntil(Clock::UnscaledTime() + Seconds);
}

void TakesSecondLook::WaitUntil(double time) {
    _waitsUntil = time;
    _group->interactable = false;
    _wait.Kill();
    const auto seconds = static_cast<float>(time - Clock::UnscaledTime());
    _wait = DelayedCall::Tied(this, seconds, [this] { _group->interactable = true; });
    _wait.Unscaled();
}

/// Taps that are locked out or ignored while it comes up don't reach it, but are no more meant for it.
void TakesSecondLook::OnUpdate() {
    if (_wait.Active()) _group->interactable = false; // what fades in would else be ready with that
    const bool isLockedOut = Pointer::Pressed() && Game::Locker && Game::Locker->IsLocked;
    const std::optional<Vector2> tap = isLockedOut ? Pointer::Position() : Pointer::IgnoredPress();
    if (tap && Owner()->OwnRect().Contains(Owner()->ToLocal(Camera::Main().ScreenToWorld(*tap)))) OnEnabled();
}

void TakesSecondLook::OnPointerDown(const PointerEvent&) {
    if (_wait.Active()) WaitUntil(std::max(_waitsUntil, Clock::UnscaledTime() + PauseOfReaders));
}
