#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a chip with a row of dots for its hit points.
class HitPointsLook final : public ChipBaseLook {
    COMPONENT(HitPointsLook, ChipBaseLook)
public:
    void ShowHitPoints(int left, int most) override;
    void Collect(const Combination* hit) override;

private:
    Ref<Object> _pips;
};
