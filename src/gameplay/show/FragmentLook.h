#pragma once

#include "gameplay/show/ChipFigure.h"

/// A splinter of an upgraded bomb, on its way to something to hit. Those of the highest level look the part.
class FragmentLook final : public ChipFigure {
    COMPONENT(FragmentLook, ChipFigure)
public:
    void ShowLevel(int level) override;
    void Collect(const Combination* hit) override;
};
