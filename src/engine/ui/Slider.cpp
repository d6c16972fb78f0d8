/*
 * Converts a value between two limits into a share from 0 to 1, and writes that share into the bar
 * and the handle. Dragging goes the other way: Follow turns the pointer's place on the track into
 * a value and hands it to SetValue, which clamps it, redraws and raises the event if the value is
 * another one.
 */
#include "engine/ui/Slider.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <algorithm>

COMPONENT_FIELDS(Slider, KEY("fill", _fill).Optional(), KEY("handle", _handle).Optional(), KEY("min", _min),
                 KEY("max", _max), KEY("value", _value), KEY("upright", _upright));
COMPONENT_FIELDS(DragSlider);

void Slider::SetValue(float value) {
    const float before = _value;
    SetValueSilently(value);
    if (_value != before) Changed.Raise(_value);
}

void Slider::SetValueSilently(float value) {
    // std::clamp needs a lower bound that isn't above the upper one, hence the inner max: limits
    // of 5 and 3 give 5.
    _value = std::clamp(value, _min, std::max(_min, _max));
    Show();
}

void Slider::SetLimits(float min, float max) {
    _min = min;
    _max = max;
    // An old value outside the new limits moves to the nearer one and raises Changed: 8 becomes 5
    // under limits of 0 and 5.
    SetValue(_value);
    Show();
}

float Slider::Share() const {
    // Equal or reversed limits give 0 instead of a division by zero.
    return _max > _min ? (_value - _min) / (_max - _min) : 0;
}

Object* Slider::Track() const {
    // The handle takes precedence over the bar. Without a part that has a parent, the slider's own
    // object serves as the track.
    Object* part = _handle ? _handle.Get() : _fill.Get();
    return part && part->Parent() ? part->Parent() : Owner().Get();
}

void Slider::Show() {
    const float share = Share();
    float Vector2::* axis = _upright ? &Vector2::y : &Vector2::x;
    if (_fill) {
        auto* image = _fill->Get<Image>();
        if (image && image->mode == ImageMode::Filled) {
            image->fill = share;
        } else {
            // Stretches the bar from the start to the share: a value of 2 between 0 and 8 sets the
            // anchors to 0 and 0.25.
            Layout2D layout = _fill->Layout();
            layout.anchorMin.*axis = 0;
            layout.anchorMax.*axis = share;
            _fill->SetLayout(layout);
        }
    }
    if (!_handle) return;
    Layout2D layout = _handle->Layout();
    layout.anchorMin.*axis = layout.anchorMax.*axis = share;
    _handle->SetLayout(layout);
}

void DragSlider::Follow(const PointerEvent& event) {
    if (!CanvasGroup::Interactable(Owner())) return;
    const Rect track = Track()->OwnRect();
    const Vector2 place = Track()->ToLocal(Camera::Main().ScreenToWorld(event.position));
    const float length = Upright() ? track.height : track.width;
    const float share = Upright() ? place.y - track.y : place.x - track.x;
    // The place is clamped, so dragging past an end gives that limit. With limits of 10 and 20, a
    // pointer 50 along a track of 200 gives 12.5.
    if (length > 0) SetValue(Min() + (Max() - Min()) * std::clamp(share / length, 0.f, 1.f));
}
