#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a fragment that an upgraded bomb sends to a random cell.
class FragmentLook final : public ChipBaseLook {
    COMPONENT(FragmentLook, ChipBaseLook)
public:
    void ShowLevel(int level) override;
    void Collect(const Combination* hit) override;
};
