/*
 * Compares what is in sight with what the target last heard, and calls the target back only when
 * the two differ. The target itself keeps the last state.
 */
#include "ui/framework/controls/scrolling/VisibilityController.h"

#include "engine/ui/ScrollRect.h"
#include "ui/framework/controls/layout/RendererExtensions.h"

COMPONENT_FIELDS(VisibilityController);

void VisibilityController::Init(VisibilityControlTarget* target, ScrollRect* scrollRect) {
    Target = target;
    myScroll = scrollRect;
    Check();
}

// Needs a target, since only `Check` and `OnFixedStep` test for null.
bool VisibilityController::CheckIsVisible() const {
    const Object* place = Target->Transform();
    return myScroll ? RendererExtensions::Overlaps(myScroll->Owner(), place)
                    : RendererExtensions::IsVisible(place);
}

void VisibilityController::Check() {
    if (!Target) return;
    // Cleared before the callbacks, so that a move made by `OnVisible` or `OnInvisible` is noticed
    // at the next step.
    Target->Transform()->ClearMoved();
    const bool visible = CheckIsVisible();
    if (visible == Target->IsVisible()) return;
    if (visible)
        Target->OnVisible();
    else
        Target->OnInvisible();
}

void VisibilityController::OnFixedStep() {
    if (Target && Target->Transform()->Moved()) Check();
}
