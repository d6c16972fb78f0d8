#pragma once

#include "gameplay/show/ChipFigure.h"

#include <vector>

/// A shelf, crate or box with a figure for each thing in it. The one that is taken leaves, and the others
/// wobble.
class HolderLook final : public ChipFigure {
    COMPONENT(HolderLook, ChipFigure)
public:
    void ShowItems(std::span<const ChipColor> items) override;
    void Play(std::string_view clip, bool loop) override;
    void Collect(const Combination* hit) override;

private:
    void ShowItem(std::size_t place, std::string_view clip);

    std::vector<Ref<Skeleton>> _places;
    Ref<Skeleton> _front; ///< the part of it that stands before them, if any
    std::vector<ChipColor> _shown;
};
