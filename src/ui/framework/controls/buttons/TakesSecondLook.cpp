#include "ui/framework/controls/buttons/TakesSecondLook.h"

#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"

COMPONENT_FIELDS(TakesSecondLook);

void TakesSecondLook::OnEnabled() {
    _group = Owner()->GetOrAdd<CanvasGroup>();
    _group->interactable = false;
    _wait.Kill();
    _wait = DelayedCall::Tied(this, Seconds, [this] { _group->interactable = true; });
    _wait.Unscaled();
}

void TakesSecondLook::OnPointerDown(const PointerEvent&) {
    if (!_group->interactable) OnEnabled();
}
