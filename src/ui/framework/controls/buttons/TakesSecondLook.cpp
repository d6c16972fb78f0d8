#include "ui/framework/controls/buttons/TakesSecondLook.h"

#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"

COMPONENT_FIELDS(TakesSecondLook);

void TakesSecondLook::OnEnabled() {
    const Ref<CanvasGroup> group = Owner()->GetOrAdd<CanvasGroup>();
    group->interactable = false;
    _wait.Kill();
    _wait = DelayedCall::Tied(this, Seconds, [group] { group->interactable = true; });
    _wait.Unscaled();
}
