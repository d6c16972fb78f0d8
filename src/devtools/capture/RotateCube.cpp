/*
 * Imitates a turn by scaling the width with the cosine of a growing angle: at 60 degrees the
 * object is half as wide, at 90 it vanishes, and at 180 it is mirrored.
 */
#include "devtools/capture/RotateCube.h"

#include "engine/scene/Object.h"
#include "engine/time/Clock.h"

#include <cmath>
#include <numbers>

COMPONENT_FIELDS(RotateCube, FIELD(Degree_per_second));

void RotateCube::OnStart() {
    _width = Owner()->Scale().x;
}

void RotateCube::OnUpdate() {
    // The remainder keeps the angle small, so a float doesn't lose precision over a long run.
    _degrees = std::fmod(_degrees + Clock::DeltaTime() * static_cast<float>(Degree_per_second), 360.f);
    Vector3 scale = Owner()->Scale();
    scale.x = _width * std::cos(_degrees * std::numbers::pi_v<float> / 180);
    Owner()->SetScale(scale);
}
