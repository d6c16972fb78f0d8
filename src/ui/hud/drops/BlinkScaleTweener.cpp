/*
 * Loops two scale tweens from enabling to disabling; with the default time one round takes a
 * second.
 */
#include "ui/hud/drops/BlinkScaleTweener.h"

#include "engine/time/ObjectTweens.h"

COMPONENT_FIELDS(BlinkScaleTweener, FIELD(scaleStart), FIELD(scaleEnd), FIELD(time), FIELD(Ease));

void BlinkScaleTweener::OnEnabled() {
    // A killed tween can leave any scale behind, so each start resets it.
    Owner()->SetScale(scaleStart);
    _scaleTween = TweenSequence(this)
                      .Append(ScaleTween(Owner(), scaleEnd, time).Ease(Ease))
                      .Append(ScaleTween(Owner(), scaleStart, time).Ease(Ease))
                      .Loops(Tween::Endless);
}
