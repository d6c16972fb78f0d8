/*
 * Shakes objects by chaining short moves around a resting position. A shared list remembers the
 * position and tween of each shaking object, which prevents a second shake from taking a displaced
 * position as the resting one. A shake that ends by itself also goes through `Stop`, so both
 * endings restore the position.
 */
#include "gameplay/show/ShakeEffect.h"

#include "engine/time/Engine.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"

#include <cmath>
#include <numbers>
#include <vector>

namespace {
struct Shaken {
    Ref<Object> object;
    Vector3 rest;
    Tween tween;
};
std::vector<Shaken> current;
const bool KNOWN = RegisterReset([] { current.clear(); });

/// A random number from 0 to 1 that doesn't come from `Random`, so that shaking doesn't change the random
/// numbers that the rules get.
float OwnShare() {
    static std::uint32_t state = 1;
    state = state * 1664525u + 1013904223u;
    return static_cast<float>(state >> 8) / static_cast<float>(1 << 24);
}

auto FindShaken(const Object* object) {
    std::erase_if(current, [](const Shaken& shaken) { return !shaken.object; });
    return std::ranges::find_if(current, [=](const Shaken& shaken) { return shaken.object.Get() == object; });
}
} // namespace

bool ShakeEffect::Run(Object* object, float size, float time, int count) {
    if (FindShaken(object) != current.end()) return false;
    const Vector3 rest = object->LocalPosition();
    const float radius = size / 100, step = time / static_cast<float>(count);
    TweenSequence shake(object);
    float angle = 0;
    for (int i = 0; i < count; ++i) {
        // Each direction lies 90 to 270 degrees from the last one, so the object swings across to
        // the other side.
        angle = std::fmod(angle + 90 + 180 * OwnShare(), 360.f);
        const float radians = angle * std::numbers::pi_v<float> / 180;
        const Vector3 aside(radius * std::sin(radians), radius * std::cos(radians));
        // The first move covers only the radius and gets half a step: 10 movements in 1 second
        // take 0.95 seconds.
        shake.Append(LocalMoveTween(object, rest + aside, i ? step : step / 2));
    }
    shake.OnComplete(object, [object] { Stop(object); });
    current.push_back({object, rest, shake});
    return true;
}

void ShakeEffect::Stop(const Object* object) {
    const auto found = FindShaken(object);
    if (found == current.end()) return;
    // The copy is needed because erasing the entry invalidates `found`.
    const Shaken shaken = *found;
    current.erase(found);
    shaken.tween.Kill();
    shaken.object->SetLocalPosition(shaken.rest);
}
