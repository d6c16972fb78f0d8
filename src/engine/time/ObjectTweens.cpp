/*
 * Builds tweens that change an object's position, size, scale or rotation. Most hand a getter, a
 * setter and a target to `Tween::To`, while the shake and the path run a share from 0 to 1 and
 * compute the object's state from it. The lambdas hold the plain object pointer, so they rely on
 * the tween being tied to that object. A path is measured once, when its tween is made, and then
 * looked up by length.
 */
#include "engine/time/ObjectTweens.h"

#include <algorithm>
#include <cmath>
#include <numbers>

Tween MoveTween(Object* object, Vector3 target, float seconds) {
    return Tween::To(
        OwnerRef::OrDestroyed(object), [object] { return object->Position(); },
        [object](Vector3 p) { object->SetPosition(p); }, target, seconds);
}

Tween LocalMoveTween(Object* object, Vector3 target, float seconds) {
    return Tween::To(
        OwnerRef::OrDestroyed(object), [object] { return object->LocalPosition(); },
        [object](Vector3 p) { object->SetLocalPosition(p); }, target, seconds);
}

Tween AnchoredMoveTween(Object* object, Vector2 target, float seconds) {
    return Tween::To(
        OwnerRef::OrDestroyed(object), [object] { return object->AnchoredPosition(); },
        [object](Vector2 p) { object->SetAnchoredPosition(p); }, target, seconds);
}

Tween SizeTween(Object* object, Vector2 size, float seconds) {
    return Tween::To(
        OwnerRef::OrDestroyed(object), [object] { return object->Size(); },
        [object](Vector2 s) { object->SetSize(s); }, size, seconds);
}

Tween ScaleTween(Object* object, Vector3 scale, float seconds) {
    return Tween::To(
        OwnerRef::OrDestroyed(object), [object] { return object->Scale(); },
        [object](Vector3 s) { object->SetScale(s); }, scale, seconds);
}

Tween ScaleTween(Object* object, float scale, float seconds) {
    return ScaleTween(object, Vector3(scale, scale, scale), seconds);
}

Tween ShakeScaleTween(Object* object, float seconds, float strength, int swings) {
    // The shake reads the present scale while it is being built, which needs an object.
    // `ScaleTween` touches the object only inside its lambdas.
    if (!object) return ScaleTween(object, 1, seconds);
    // Each swing goes in another direction than the one before.
    const auto shake = [object, strength, swings, rest = object->Scale()](float share) {
        // The whole part of `swing` picks the direction and the fraction the place within the
        // swing. With 10 swings, share 0.25 gives 2.5: the third direction, at the peak of its
        // push, with 0.75 of the strength.
        const float swing = share * static_cast<float>(swings);
        const float angle = std::floor(swing) * 2.4f; // the golden angle
        const float push = std::sin((swing - std::floor(swing)) * std::numbers::pi_v<float>);
        // Falls to 0 at share 1, so the object ends at the scale it had when the tween was made.
        const float size = strength * (1 - share) * push;
        object->SetScale(rest + Vector3(std::cos(angle), std::sin(angle)) * size);
    };
    // Linear, so that all swings last equally long; the fading is already part of `size`.
    return Tween::Value(OwnerRef::OrDestroyed(object), 0.f, 1.f, seconds, shake).Ease(Easing::Linear);
}

namespace {
Tween AngleTween(Object* object, float degrees, float seconds) {
    return Tween::To(
        OwnerRef::OrDestroyed(object), [object] { return object->Rotation(); },
        [object](float angle) { object->SetRotation(angle); }, degrees, seconds);
}

/// A chain of cubic Bézier curves, measured in small steps, so that an object can move along it at an even
/// speed.
class Path {
public:
    Path(Vector3 start, const std::vector<Vector3>& points) {
        // Each group of three lists the curve's end first, and that end is where the next curve
        // starts. One or two points left over at the end are ignored.
        for (std::size_t i = 0; i + 2 < points.size(); i += 3) {
            _curves.push_back({start, points[i + 1], points[i + 2], points[i]});
            start = points[i];
        }
        // The loop above has moved `start` to the end of the last curve, so the measuring has to
        // begin from the first curve itself.
        Vector3 last = _curves.empty() ? start : _curves[0].At(0);
        float length = 0;
        for (const Curve& curve : _curves)
            for (int step = 1; step <= Steps; ++step) {
                const Vector3 point = curve.At(static_cast<float>(step) / Steps);
                length += (point - last).Length();
                // Every curve adds exactly `Steps` entries, so entry i belongs to curve i / Steps.
                // `At` relies on this to find the curve again.
                _lengths.push_back(length);
                last = point;
            }
    }

    bool Empty() const { return _curves.empty(); }
    Vector3 At(float share) const {
        // Shares above 1, as from an easing that overshoots, stay at the end of the path. Shares
        // below 0 continue the first curve backwards.
        if (share >= 1) return _curves.back().end;
        const float wanted = share * _lengths.back();
        const auto next = std::upper_bound(_lengths.begin(), _lengths.end(), wanted);
        // Reached when no entry is longer than `wanted`, as on a path whose points all coincide
        // and whose length is 0.
        if (next == _lengths.end()) return _curves.back().end;
        const float before = next == _lengths.begin() ? 0 : next[-1];
        // A position counted in steps, with a fraction. If the first two steps end at lengths 2
        // and 6, a wanted length of 3 gives 1 + (3 - 2) / (6 - 2) = 1.25.
        const float step = static_cast<float>(next - _lengths.begin()) + (wanted - before) / (*next - before);
        // Step 30 falls in curve 1, at t = 30 / 24 - 1 = 0.25. The upper bound keeps a step that
        // was rounded up to the very end within the last curve.
        const auto curve =
            std::min(static_cast<std::size_t>(std::max(step, 0.f) / Steps), _curves.size() - 1);
        return _curves[curve].At(step / Steps - static_cast<float>(curve));
    }

private:
    static constexpr int Steps = 24;
    struct Curve {
        Vector3 start, afterStart, beforeEnd, end;
        Vector3 At(float t) const {
            const float u = 1 - t;
            return start * (u * u * u) + afterStart * (3 * u * u * t) + beforeEnd * (3 * u * t * t) +
                   end * (t * t * t);
        }
    };
    std::vector<Curve> _curves;
    std::vector<float> _lengths; ///< the path's length from its start to the end of each step
};
} // namespace

Tween RotateTween(Object* object, float degrees, float seconds) {
    return AngleTween(object, degrees, seconds).ShortestTurn();
}

Tween TurnTween(Object* object, float degrees, float seconds) {
    return AngleTween(object, degrees, seconds).Relative();
}

Tween PathTween(Object* object, const std::vector<Vector3>& points, float seconds) {
    if (!object) return MoveTween(object, {}, seconds);
    const Path path(object->Position(), points);
    // Fewer than three points make no curve, and `Path::At` needs at least one. The tween then
    // moves the object to where it already is, over the same time.
    if (path.Empty()) return MoveTween(object, object->Position(), seconds);
    // The lambda keeps its own copy of the measured path, so `points` needn't outlive this call.
    return Tween::Value(OwnerRef::OrDestroyed(object), 0.f, 1.f, seconds,
                        [object, path](float share) { object->SetPosition(path.At(share)); });
}
