/*
 * Moves an object along a curve by tweening the share of the way evenly from 0 to 1, and gives
 * objects a spark trail that a timer frees. Arc puts the object at the start at once.
 */
#include "gameplay/show/Comet.h"

#include "engine/time/DelayedCall.h"
#include "foundation/MathUtils.h"
#include "gameplay/show/ParticlesView.h"

Tween Comet::Arc(Object* object, Vector3 from, Vector3 bend, Vector3 to, float seconds) {
    object->SetPosition(from);
    const auto step = [=](float share) { object->SetPosition(MathUtils::Bezier2(from, bend, to, share)); };
    return Tween::Value(object, 0.f, 1.f, seconds, step).Ease(Easing::Linear);
}

void Comet::Follow(Object* object, float seconds) {
    ParticlesView* sparks = ParticlesView::Create(object, Template("Effects/Comet"));
    if (sparks) DelayedCall::Tied(sparks, seconds, [sparks] { sparks->Free(); });
}
