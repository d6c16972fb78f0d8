/*
 * Plays the selection animation on the owner at each arrival, from the scale that was stored at
 * creation.
 */
#include "ui/hud/drops/SimpleItemDropAnimated.h"

#include "foundation/TweenUtils.h"

COMPONENT_FIELDS(SimpleItemDropAnimated);

void SimpleItemDropAnimated::OnItemDropArrival() {
    if (!Owner()) return;
    // Rewards may arrive faster than the animation ends. Without the reset, the next one would
    // start from a squashed scale.
    _selectTween.Kill();
    Owner()->SetScale(_baseScale);
    _selectTween = TweenUtils::OnSelectAnimation(Owner());
}
