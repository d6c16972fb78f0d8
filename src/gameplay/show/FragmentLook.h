#pragma once

#include "gameplay/show/ChipFigure.h"

/// Draws a fragment that an upgraded bomb sends to another cell. A fragment of level 3 has a picture of its
/// own.
class FragmentLook final : public ChipFigure {
    COMPONENT(FragmentLook, ChipFigure)
public:
    void ShowLevel(int level) override;
    void Collect(const Combination* hit) override;
};
