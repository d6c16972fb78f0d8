#pragma once

#include "gameplay/show/ChipFigure.h"

/// A figure whose picture doesn't let one count its hit points: a row of dots does.
class PipsLook final : public ChipFigure {
    COMPONENT(PipsLook, ChipFigure)
public:
    void ShowHitPoints(int left, int most) override;
    void Collect(const Combination* hit) override;

private:
    Ref<Object> _pips;
};
