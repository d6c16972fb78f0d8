#include "engine/ui/ScrollRect.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"
#include "engine/time/Clock.h"

#include <cmath>

COMPONENT_FIELDS(ScrollRect, KEY("content", _content), KEY("viewport", _viewport).Optional(),
                 FIELD(horizontal), FIELD(vertical), FIELD(elastic), FIELD(inertia));

namespace {
constexpr float SpeedKeptInASecond = 0.135f;
constexpr float PullBackSeconds = 0.1f;
constexpr float WheelUnits = 60;
/// The speed in canvas units per second below which the content counts as standing still.
constexpr float StandsStill = 20;
/// Times in seconds for measuring a flick's speed:
/// - LongestFlick: the speed is measured over about this time at the end of a drag.
/// - ShortestFlick: a shorter drag counts as this long.
/// - LongestGap: a longer pause between two positions counts as this long.
constexpr double LongestFlick = 0.1, ShortestFlick = 0.02, LongestGap = 0.05;

/// How far content that reaches from `from` to `to` must move along one axis to leave no gap in a window from
/// `low` to `high`. Content that is smaller than the window is placed by its pivot.
float Missing(float from, float to, float low, float high, float pivot) {
    const float room = (high - low) - (to - from);
    if (room >= 0) return low + room * pivot - from;
    if (from > low) return low - from;
    return to < high ? high - to : 0;
}

/// How far the content gives way when it is dragged `beyond` its edge: it follows the finger less and less.
float GiveWay(float beyond, float window) {
    if (window <= 0) return 0;
    const float far = std::abs(beyond);
    return std::copysign((1 - 1 / (far * 0.55f / window + 1)) * window, beyond);
}
} // namespace

/// Computes the rectangle from local positions, because a window that is just opening may have a scale of 0
/// in the world.
Rect ScrollRect::ContentBounds() const {
    if (!_content) return {};
    Rect bounds = _content->OwnRect();
    for (const Object* each = _content; each && each != Viewport(); each = each->Parent()) {
        const Vector2 place(each->LocalPosition()), scale(each->Scale());
        bounds = {place.x + bounds.x * scale.x, place.y + bounds.y * scale.y, bounds.width * scale.x,
                  bounds.height * scale.y};
    }
    return bounds;
}

Vector2 ScrollRect::Overshoot(Vector2 moved) const {
    if (!_content) return {};
    Rect content = ContentBounds();
    content.x += moved.x;
    content.y += moved.y;
    const Rect view = View();
    const Vector2 pivot = _content->Layout().pivot;
    return {horizontal ? Missing(content.x, content.Right(), view.x, view.Right(), pivot.x) : 0,
            vertical ? Missing(content.y, content.Top(), view.y, view.Top(), pivot.y) : 0};
}

Vector2 ScrollRect::Position() const {
    const Rect content = ContentBounds(), view = View();
    const auto share = [](float before, float hidden) {
        return hidden > 0.01f ? before / hidden : before > 0 ? 1.f : 0.f;
    };
    return {share(view.x - content.x, content.width - view.width),
            share(view.y - content.y, content.height - view.height)};
}

void ScrollRect::SetPosition(Vector2 share) {
    if (!_content) return;
    const Rect content = ContentBounds(), view = View();
    Vector2 by = Overshoot(); // enough if the content fits into the window
    if (content.width > view.width) by.x = view.x - share.x * (content.width - view.width) - content.x;
    if (content.height > view.height) by.y = view.y - share.y * (content.height - view.height) - content.y;
    Move(by);
}

void ScrollRect::Move(Vector2 by) {
    if (by != Vector2()) _content->SetAnchoredPosition(_content->AnchoredPosition() + by);
}

Vector2 ScrollRect::PointerPlace(const PointerEvent& event) const {
    return Viewport()->ToLocal(Camera::Main().ScreenToWorld(event.position));
}

/// Notes a position of the finger, to measure its speed. After a longer pause, the finger counts as having
/// rested at its last position.
void ScrollRect::NoteFinger(const PointerEvent& event) {
    if (!_fingerWay.empty()) {
        double& before = _fingerWay.back().time;
        before = std::max(before, event.time - LongestGap);
    }
    _fingerWay.push_back({event.time, PointerPlace(event)});
    while (_fingerWay.size() > 2 && _fingerWay[1].time < event.time - LongestFlick) _fingerWay.pop_front();
}

Vector2 ScrollRect::FlickSpeed(double end) const {
    if (_fingerWay.empty() || end - _fingerWay.back().time > LongestFlick) return {};
    const Vector2 way = _fingerWay.back().place - _fingerWay.front().place;
    const Vector2 speed = way / static_cast<float>(std::max(end - _fingerWay.front().time, ShortestFlick));
    return {horizontal ? speed.x : 0, vertical ? speed.y : 0};
}

bool ScrollRect::OnPointerCatch(const PointerEvent& event) {
    Stop();
    _fingerWay.clear();
    NoteFinger(event);
    // Buttons beside the content can be clicked while the content moves.
    return _isMoving && event.under->IsBelow(_content);
}

bool ScrollRect::WantsDrag(Vector2 way) const {
    return std::abs(way.x) > std::abs(way.y) ? horizontal : vertical;
}

void ScrollRect::OnDragBegin(const PointerEvent& event) {
    if (!_content) return;
    _dragging = true;
    _dragPointer = PointerPlace(event);
    _dragContent = _content->AnchoredPosition();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
    if (!_dragging || !_content) return;
    NoteFinger(event);
    const Vector2 way = PointerPlace(event) - _dragPointer;
    const Vector2 wanted =
        _dragContent + Vector2{horizontal ? way.x : 0, vertical ? way.y : 0} - _content->AnchoredPosition();
    const Vector2 missing = Overshoot(wanted);
    Vector2 by = wanted + missing;
    if (elastic) by -= {GiveWay(missing.x, View().width), GiveWay(missing.y, View().height)};
    Move(by);
}

void ScrollRect::OnDragEnd(const PointerEvent& event) {
    if (!std::exchange(_dragging, false) || !_content) return;
    _velocity = inertia && !event.cancelled ? FlickSpeed(event.time) : Vector2();
    // Content that was dragged beyond its edge doesn't move further out, but springs back.
    const Vector2 missing = Overshoot();
    if (_velocity.x * missing.x < 0) _velocity.x = 0;
    if (_velocity.y * missing.y < 0) _velocity.y = 0;
}

void ScrollRect::OnWheel(const PointerEvent&, float steps) {
    if (!_content) return;
    Stop();
    const Vector2 by = vertical ? Vector2{0, -steps * WheelUnits} : Vector2{steps * WheelUnits, 0};
    Move(by + Overshoot(by));
}

void ScrollRect::OnDisabled() {
    _dragging = false;
    Stop();
}

void ScrollRect::OnLateUpdate() {
    // Waits while the window has a scale of 0, because listeners of `Changed` may convert positions to the
    // world.
    if (!_content || Owner()->WorldScale().y == 0) return;
    const float seconds = Clock::UnscaledDeltaTime();
    if (!_dragging) Swing(seconds);
    const Vector2 place = _content->AnchoredPosition();
    _isMoving = (place - std::exchange(_lastPlace, place)).Length() > StandsStill * seconds;
    const Rect content = ContentBounds(), view = View();
    if (content == _toldContent && view == _toldView) return;
    _toldContent = content;
    _toldView = view;
    Changed.Raise(Position());
}

void ScrollRect::Swing(float seconds) {
    const Vector2 missing = Overshoot();
    Vector2 by;
    for (float Vector2::* axis : {&Vector2::x, &Vector2::y}) {
        float& speed = _velocity.*axis;
        const float beyond = missing.*axis;
        if (std::abs(beyond) > 0.01f && elastic) {
            // A critically damped spring, which is exact for any length of a frame.
            const float pull = 2 / PullBackSeconds;
            const float fading = std::exp(-pull * seconds);
            const float push = speed - pull * beyond;
            const float rest = (-beyond + push * seconds) * fading;
            speed = (push - pull * (-beyond + push * seconds)) * fading;
            by.*axis = beyond + rest;
            if (std::abs(rest) < 0.1f && std::abs(speed) < StandsStill) {
                by.*axis = beyond;
                speed = 0;
            }
        } else if (speed != 0) {
            speed *= std::pow(SpeedKeptInASecond, seconds);
            if (std::abs(speed) < StandsStill) speed = 0;
            by.*axis = speed * seconds;
        } else if (!elastic) {
            by.*axis = beyond;
        }
    }
    if (!elastic && by != Vector2()) by += Overshoot(by);
    Move(by);
}
