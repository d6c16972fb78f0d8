#pragma once

#include "core/ChipTypeUtils.h"

#include <string>
#include <string_view>

/// How long the clips of chips play. Locks, freed cells and the end of a turn wait for them, so the lengths
/// that stand in the animations are rules of the board, and hold where nothing is drawn.
class ChipClips {
public:
    /// The animation of this kind.
    static std::string PathOf(ChipType type);
    /// Seconds; 0 for a clip that the kind does not have.
    static float Length(ChipType type, std::string_view clip);

    /// The same for the things of a colour that a kind holds: jars, bottles, macarons.
    static std::string PathOf(ChipType holder, ChipColor item);
    static float Length(ChipType holder, ChipColor item, std::string_view clip);
};
