#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

/// Shows a value between two limits by a partly filled bar, by the position of a handle, or by both. Only a
/// DragSlider reacts to touches.
class Slider : public Component {
    COMPONENT(Slider, Component)

public:
    float Value() const { return _value; }
    float Min() const { return _min; }
    float Max() const { return _max; }
    /// Sets the value, kept within the limits, and raises `Changed` if it is another one.
    void SetValue(float value);
    void SetValueSilently(float value);
    void SetLimits(float min, float max);
    float Share() const;
    Event<float> Changed;

    void OnEnabled() override { Show(); }

protected:
    Object* Track() const;
    bool Upright() const { return _upright; }

private:
    void Show();

    Ref<Object> _fill;   ///< the bar: an Image in mode Filled, or an object whose length shows the value
    Ref<Object> _handle; ///< the handle, which is moved along the track
    float _min = 0;
    float _max = 1;
    float _value = 0;
    bool _upright = false;
};

/// A slider that the player sets by dragging it or by touching its track.
class DragSlider final : public Slider, public PressHandler, public DragHandler {
    COMPONENT(DragSlider, Slider)

public:
    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    bool WantsDrag(Vector2) const override { return true; }
    void OnDrag(const PointerEvent& event) override { Follow(event); }

private:
    void Follow(const PointerEvent& event);
};
