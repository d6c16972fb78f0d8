/*
 * Keeps a request counter on the target's object: NewRequest raises it, and IsWanted accepts only
 * the number that is still the latest.
 */
#include "ui/framework/controls/items/PictureTarget.h"

#include "engine/scene/Object.h"

COMPONENT_FIELDS(PictureTarget);

int PictureTarget::NewRequest(Component* target) {
    return ++target->Owner()->GetOrAdd<PictureTarget>()->_request;
}

bool PictureTarget::IsWanted(const Component* target, int request) {
    if (!target || !target->Exists() || !target->Owner()) return false;
    const auto* known = target->Get<PictureTarget>();
    return known && known->_request == request;
}
