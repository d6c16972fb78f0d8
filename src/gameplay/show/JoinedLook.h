#pragma once

#include "gameplay/show/ChipFigure.h"

/// A chip that flows together with the like chips around it. There is a picture for every set of joined
/// sides, and a small one that rounds the corners where three of them meet.
class JoinedLook final : public ChipFigure {
    COMPONENT(JoinedLook, ChipFigure)
public:
    void Paint(ChipType kind) override { _kind = kind; }
    void Join(unsigned sides) override;
    void Collect(const Combination* hit) override;

private:
    void AddCorner(float x, float y);

    ChipType _kind = ChipType::UNDEFINED;
};
