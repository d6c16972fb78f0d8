#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a chip as one piece with equal chips around it. There is a picture for each set of sides on which
/// the chip has such neighbours.
class JoinedLook final : public ChipBaseLook {
    COMPONENT(JoinedLook, ChipBaseLook)
public:
    void Paint(ChipType kind) override;
    void Join(unsigned sides) override;
    void Collect(const Combination* hit) override;

private:
    void AddCorner(float x, float y);
    void AddCrumb();

    Template _crumb; ///< a slowly turning decoration on some chips
    ChipType _kind = ChipType::UNDEFINED;
};
