#include "ui/framework/controls/buttons/IgnoresHastyTaps.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"

COMPONENT_FIELDS(IgnoresHastyTaps);

namespace {
constexpr float DoubleTapSeconds = 0.3f;
constexpr float Pale = 0.5f;
constexpr float SecondsOfReturn = 0.25f; ///< how long a pale button takes to become opaque again

bool IsInputLocked() {
    return Game::Locker && Game::Locker->IsLocked;
}
} // namespace

void IgnoresHastyTaps::OnEnabled() {
    _group = Owner()->GetOrAdd<CanvasGroup>();
    WaitUntil(Clock::UnscaledTime() + Seconds);
}

void IgnoresHastyTaps::WaitUntil(double time) {
    _waitsUntil = time;
    _group->interactable = false;
    _wait.Kill();
    const auto seconds = static_cast<float>(time - Clock::UnscaledTime());
    _wait = DelayedCall::Tied(this, seconds, [this] { _group->interactable = true; });
    _wait.Unscaled();
}

/// Looks for presses on the button that don't reach it, because input is locked or the pointer ignores them.
/// They count as taps that came too soon.
void IgnoresHastyTaps::OnUpdate() {
    // If the button fades in, the end of the fade could make it usable too soon.
    if (_wait.Active()) _group->interactable = false;
    const bool isLockedOut = Pointer::Pressed() && IsInputLocked();
    const std::optional<Vector2> tap = isLockedOut ? Pointer::Position() : Pointer::IgnoredPress();
    if (tap && Owner()->OwnRect().Contains(Owner()->ToLocal(Camera::Main().ScreenToWorld(*tap))))
        OnTapTooSoon();
}

void IgnoresHastyTaps::OnPointerDown(const PointerEvent&) {
    if (_wait.Active()) OnTapTooSoon();
}

void IgnoresHastyTaps::OnTapTooSoon() {
    const double pause = Pointer::IsHasty() || IsInputLocked() ? Seconds : DoubleTapSeconds;
    WaitUntil(std::max(_waitsUntil, Clock::UnscaledTime() + pause));
    _isPaleUntil = _waitsUntil;
}

void IgnoresHastyTaps::Apply(Subtree& below) const {
    const auto left = static_cast<float>(_isPaleUntil - Clock::UnscaledTime());
    below.alpha *= 1 - (1 - Pale) * std::clamp(left / SecondsOfReturn, 0.f, 1.f);
}
