#pragma once

#include "gameplay/show/ChipFigure.h"

/// A chip that flows together with the like chips around it. There is a picture for every set of joined
/// sides, and a small one that rounds the corners where three of them meet.
class JoinedLook final : public ChipFigure {
    COMPONENT(JoinedLook, ChipFigure)
public:
    void Paint(ChipType kind) override;
    void Join(unsigned sides) override;
    void Collect(const Combination* hit) override;

private:
    void AddCorner(float x, float y);
    void AddCrumb();

    Template _crumb; ///< lies on one in ten, and turns very slowly
    ChipType _kind = ChipType::UNDEFINED;
};
