#pragma once

#include "gameplay/show/ChipBaseLook.h"

class SpriteRenderer;
class WorldText;

/// Draws a chip with a number on it, and with a bar if the template has one.
class CounterLook : public ChipBaseLook {
    COMPONENT(CounterLook, ChipBaseLook)
public:
    /// Shows the number and fills the bar to `share`. If the number is 0, both disappear.
    void ShowCount(int count, float share) override;
    Vector2 LandingPoint() const override;
    void Collect(const Combination* hit) override;

protected:
    Ref<Object> _display;

private:
    Ref<WorldText> _count;
    Ref<SpriteRenderer> _bar;
    float _barWidth = 0; ///< width of the full bar
    int _shown = -1;
    Tween _running;
};
