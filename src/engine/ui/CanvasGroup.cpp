/*
 * Combines the opacity and the flags of CanvasGroups along the chain of parents.
 */
#include "engine/ui/CanvasGroup.h"

COMPONENT_FIELDS(CanvasGroup, FIELD(alpha), FIELD(interactable), FIELD(blocksTouches),
                 FIELD(ignoreParentGroups));

namespace {
bool AllAbove(const Object* object, bool CanvasGroup::* flag) {
    for (; object; object = object->Parent()) {
        const auto* group = object->Get<CanvasGroup>();
        if (!group || !group->Enabled()) continue;
        // The flag is tested before `ignoreParentGroups`, so a group that ignores those above
        // still applies its own. Without any enabled group, or for a null object, the answer is
        // true.
        if (!(group->*flag)) return false;
        if (group->ignoreParentGroups) return true;
    }
    return true;
}
} // namespace

bool CanvasGroup::Interactable(const Object* object) {
    return AllAbove(object, &CanvasGroup::interactable);
}
bool CanvasGroup::BlocksTouches(const Object* object) {
    return AllAbove(object, &CanvasGroup::blocksTouches);
}

void CanvasGroup::Apply(Subtree& below) const {
    // An alpha of 0.5 below another 0.5 gives 0.25, or 0.5 if the parents are ignored.
    below.alpha = ignoreParentGroups ? alpha : below.alpha * alpha;
}
