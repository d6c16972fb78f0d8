#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a chip as one piece with equal chips around it. There is a picture for each set of sides on which it
/// has such neighbours, and a small one that rounds the inner corner where three of these chips meet.
class JoinedLook final : public ChipBaseLook {
    COMPONENT(JoinedLook, ChipBaseLook)
public:
    void Paint(ChipType kind) override;
    void Join(unsigned sides) override;
    void Collect(const Combination* hit) override;

private:
    void AddCorner(float x, float y);
    void AddCrumb();

    Template _crumb; ///< a slowly turning decoration on one chip in ten
    ChipType _kind = ChipType::UNDEFINED;
};
