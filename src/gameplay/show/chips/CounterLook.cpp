/*
 * Keeps a chip's number and its optional bar in step with the count. The value -1 in _shown marks
 * the first call, which sets number and bar at once. Later calls let a rising number run up and
 * let the bar glide to its new width.
 */
#include "gameplay/show/chips/CounterLook.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/time/ObjectTweens.h"

COMPONENT_FIELDS(CounterLook, FIELD(_display), FIELD(_count), FIELD(_bar).Optional(), FIELD(_barWidth));

namespace {
constexpr float RunSeconds = 1, BarSeconds = 0.2f, OutSeconds = 0.2f;
constexpr float LeastBarWidth = 0.3f; ///< width of an empty bar: only its two round ends
} // namespace

void CounterLook::ShowCount(int count, float share) {
    const int before = std::exchange(_shown, count);
    const bool isFirst = before < 0;
    const auto write = [text = _count.Get()](int number) { text->text = std::to_string(number); };
    // A number that is still running up would otherwise overwrite the new one.
    _running.Kill();
    if (!isFirst && count > before)
        _running = Tween::Value(_count.Get(), before, count, RunSeconds, write);
    else
        write(count);
    if (count == 0 && isFirst) _display->SetActive(false);
    if (count == 0) ScaleTween(_display, 0, OutSeconds).Ease(Easing::InBack);
    if (!_bar) return;

    const auto setWidth = [this](float width) {
        _bar->size.x = width;
        // Shifts the bar by half of the missing width, so that its left end stays in place: a bar
        // of width 1 out of 2 moves to -0.5.
        _bar->Owner()->SetLocalPosition({(width - _barWidth) / 2, 0});
    };
    const float width = LeastBarWidth + (_barWidth - LeastBarWidth) * share;
    if (isFirst)
        setWidth(width);
    else
        Tween::Value(this, _bar->size.x, width, BarSeconds, setWidth);
}

Vector2 CounterLook::LandingPoint() const {
    return Vector2(Owner()->ToLocal(_display->Position()));
}

void CounterLook::Collect(const Combination* hit) {
    ScaleTween(_display, 0, OutSeconds).Ease(Easing::InBack);
    ChipBaseLook::Collect(hit);
}
