#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a fragment that an upgraded bomb sends to another cell. A fragment of level 3 has a picture of its
/// own.
class FragmentLook final : public ChipBaseLook {
    COMPONENT(FragmentLook, ChipBaseLook)
public:
    void ShowLevel(int level) override;
    void Collect(const Combination* hit) override;
};
