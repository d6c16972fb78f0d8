#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a colour chip as a single picture, without an animated figure.
class ChipCommonLook : public ChipBaseLook {
    COMPONENT(ChipCommonLook, ChipBaseLook)
public:
    void Paint(ChipType kind) override;
    void Collect(const Combination* hit) override;

private:
    ChipType _kind = ChipType::UNDEFINED;
};
