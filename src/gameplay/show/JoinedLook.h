#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a chip as one piece with neighbours of its kind. There is a picture for each set of sides on which
/// the chip is joined to another.
class JoinedLook final : public ChipBaseLook {
    COMPONENT(JoinedLook, ChipBaseLook)
public:
    void Paint(ChipType kind) override;
    void Join(unsigned sides) override;
    void Collect(const Combination* hit) override;

private:
    void AddCorner(float x, float y);
    void AddCrumb();

    Template _crumb; ///< a slowly turning decoration on randomly chosen chips
    ChipType _kind = ChipType::UNDEFINED;
};
