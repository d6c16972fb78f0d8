#pragma once

#include "gameplay/show/ChipBaseLook.h"

#include <vector>

/// Draws a chip that holds several items, such as bottles, with an animated figure for each.
class HolderLook final : public ChipBaseLook {
    COMPONENT(HolderLook, ChipBaseLook)
public:
    void ShowItems(std::span<const ChipColor> items) override;
    void Play(std::string_view clip, bool loop) override;
    void Collect(const Combination* hit) override;

private:
    void ShowItem(std::size_t place, std::string_view clip);

    std::vector<Ref<Skeleton>> _places;
    Ref<Skeleton> _front; ///< the part that is drawn in front of the items, if the holder has one
    std::vector<ChipColor> _shown;
};
