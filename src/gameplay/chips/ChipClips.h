#pragma once

#include "core/ChipTypeUtils.h"

#include <string>
#include <string_view>

/// Gives the lengths of the chips' animation clips. Some rules of the board wait for a clip, so its length
/// changes how the game plays.
class ChipClips {
public:
    /// The path of the animation, and of the pictures, of this kind of chip.
    static std::string PathOf(ChipType type);
    /// The clip's length in seconds, or 0 if the kind has no such clip.
    static float Length(ChipType type, std::string_view clip);

    /// The path of the animation of a thing that a chip of kind `holder` contains, such as a jar of this
    /// colour.
    static std::string PathOf(ChipType holder, ChipColor item);
    static float Length(ChipType holder, ChipColor item, std::string_view clip);
};
