#pragma once

#include "gameplay/show/ChipFigure.h"

class SpriteRenderer;
class WorldText;

/// A chip with a display: a number, which runs up when it grows, and perhaps a bar. What flies to the chip
/// lands there.
class CounterLook : public ChipFigure {
    COMPONENT(CounterLook, ChipFigure)
public:
    /// At 0 the display goes out.
    void ShowCount(int count, float share) override;
    Vector2 LandingPoint() const override;
    void Collect(const Combination* hit) override;

protected:
    Ref<Object> _display;

private:
    Ref<WorldText> _count;
    Ref<SpriteRenderer> _bar;
    float _barWidth = 0; ///< when it is full
    int _shown = -1;
    Tween _running;
};
