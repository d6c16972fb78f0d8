#pragma once

#include "gameplay/show/chips/CounterLook.h"

/// Slats in the colour of the blinds, a cord, and a tag with the chip that they want and how many of it.
class BlindsLook final : public CounterLook {
    COMPONENT(BlindsLook, CounterLook)
public:
    void Paint(ChipType kind) override;
    void Resize(Vector2Int cells) override;
    /// A chip has landed: the cord swings.
    void Hit() override;
    /// They roll up.
    void Collect(const Combination* hit) override;

private:
    Ref<Object> _slats;
    Ref<Object> _rope;
    Ref<SpriteRenderer> _wanted;
    ChipColor _color = ChipColor::UNDEFINED;
    Tween _swing;
};
