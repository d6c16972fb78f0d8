/*
 * Keeps icons in motion by starting a new tween whenever the last one has ended. The circle
 * wiggler picks random points around a centre stored by ResetLocalPos, while the icon wiggler runs
 * separate vertical and sideways tweens about its parent's origin.
 */
#include "ui/framework/controls/effects/Wigglers.h"

#include "engine/time/Clock.h"
#include "engine/time/ObjectTweens.h"
#include "ui/framework/controls/effects/Chance.h"

#include <cmath>

COMPONENT_FIELDS(IconCircleWiggler, FIELD(Radius), FIELD(MoveSpeed), FIELD(Wiggle), FIELD(Ease));
COMPONENT_FIELDS(IconWiggler, FIELD(horizontalAmplitude), FIELD(verticalAmplitude), FIELD(horizontalTime),
                 FIELD(verticalTime), FIELD(delay), FIELD(needEasing));
COMPONENT_FIELDS(SimpleMoveAnimationSelf);

void IconCircleWiggler::ResetLocalPos() {
    _center = Owner()->LocalPosition();
}

void IconCircleWiggler::OnUpdate() {
    if (_move.Active() || MoveSpeed <= 0) return;
    const float angle = Chance::Share() * 6.2831853f;
    // The square root spreads the points evenly over the disc. Half the radius encloses a quarter
    // of the area, and a share of 0.25 gives just that half.
    const float radius = Wiggle == WiggleType::OnCircle ? Radius : Radius * std::sqrt(Chance::Share());
    const Vector2 target = _center + Vector2{std::cos(angle), std::sin(angle)} * radius;
    // The time follows from the distance, so the speed stays the same: 10 units at a speed of 20
    // take 0.5 s.
    const float way = (target - Vector2(Owner()->LocalPosition())).Length();
    _move = LocalMoveTween(Owner(), target, way / MoveSpeed).Ease(Ease);
}

void IconWiggler::Stop() {
    _isStopped = true;
    _horTween.Kill();
    _vertTween.Kill();
}

float IconWiggler::SidewaysShare() const {
    return Chance::Share();
}

void IconWiggler::OnUpdate() {
    // The delay passes only once and also runs down while stopped, so Play does not wait for it
    // again.
    if (_currentDelay < delay) {
        _currentDelay += Clock::DeltaTime();
        return;
    }
    if (_isStopped) return;
    const Vector3 place = Owner()->LocalPosition();
    // Each swing aims across the origin: from 0 to -10, then from -10 to 10.
    const auto otherSide = [](float now, float amplitude) { return now >= 0 ? -amplitude : amplitude; };
    if (!_vertTween.Active())
        _vertTween = LocalMoveTween(Owner(), {0, otherSide(place.y, verticalAmplitude)}, verticalTime)
                         .OnlyY()
                         .Ease(VerticalEasing());
    if (!_horTween.Active())
        _horTween = LocalMoveTween(Owner(), {SidewaysShare() * otherSide(place.x, horizontalAmplitude), 0},
                                   horizontalTime)
                        .OnlyX()
                        .Ease(needEasing);
}
