#pragma once

#include "gameplay/show/ChipFigure.h"

/// A colour chip: one plain picture, as there are dozens of them on the move at once. When taken it pops, and
/// leaves what its thing is made of: drops, leaves, hearts, crumbs, sprinkles.
class ChipCommonLook : public ChipFigure {
    COMPONENT(ChipCommonLook, ChipFigure)
public:
    void Paint(ChipType kind) override;
    void Collect(const Combination* hit) override;

private:
    ChipType _kind = ChipType::UNDEFINED;
};
