#pragma once

#include "gameplay/show/chips/CounterLook.h"

/// Draws blinds: slats, a cord, and a tag with the kind and the number of the chips that are still missing.
class BlindsLook final : public CounterLook {
    COMPONENT(BlindsLook, CounterLook)
public:
    void Paint(ChipType kind) override;
    void Resize(Vector2Int cells) override;
    /// Lets the cord swing.
    void Hit() override;
    /// Lets the blinds roll up and fade out, unless their icon flies to a goal.
    void Collect(const Combination* hit) override;

private:
    Ref<Object> _slats;
    Ref<Object> _rope;
    Ref<SpriteRenderer> _wanted;
    ChipColor _color = ChipColor::UNDEFINED;
    Tween _swing;
};
