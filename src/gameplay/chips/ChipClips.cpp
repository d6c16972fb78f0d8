/*
 * Turns a kind of chip into the path of its animation and reads clip lengths from the animation
 * found there. Both Length functions ask PathOf for the path, so a length and a path for the same
 * arguments belong together.
 */
#include "gameplay/chips/ChipClips.h"

#include "engine/anim/Animation.h"
#include "engine/data/EnumText.h"

#include <string>

namespace {
/// The name of a kind's animation file. It is the kind's own name, except for the kinds listed here.
std::string FileOf(ChipType type) {
    switch (type) {
    case ChipType::BLUE:
    case ChipType::GREEN:
    case ChipType::RED:
    case ChipType::YELLOW:
    case ChipType::PINK:
        // These names carry the enum's number, so a new value for a colour would lead to another
        // file.
        return "chip_" + std::to_string(static_cast<int>(type));
    case ChipType::HORIZONTAL_BOMB:
    case ChipType::VERTICAL_BOMB:
        return "linebomb_half";
    case ChipType::PROPELLER_WITH_TNT:
    case ChipType::PROPELLER_WITH_HORIZONTAL_BOMB:
    case ChipType::PROPELLER_WITH_VERTICAL_BOMB:
        return "propeller";
    case ChipType::DOUBLE_LIGHT:
        return "lightball";
    default:
        return ToLower(EnumText(type));
    }
}

float LengthIn(const std::string& path, std::string_view clip) {
    const AnimationClip* found = Animation::Load(path).FindClip(clip);
    return found ? found->length : 0;
}
} // namespace

std::string ChipClips::PathOf(ChipType type) {
    return "chips/" + FileOf(type);
}

float ChipClips::Length(ChipType type, std::string_view clip) {
    return LengthIn(PathOf(type), clip);
}

std::string ChipClips::PathOf(ChipType holder, ChipColor item) {
    // Jars on a shelf use the prefix chips/jam instead of the shelf's own path.
    return (holder == ChipType::SHELF_WITH_JAM ? "chips/jam" : PathOf(holder)) + "_" +
           ToLower(EnumText(item));
}

float ChipClips::Length(ChipType holder, ChipColor item, std::string_view clip) {
    return LengthIn(PathOf(holder, item), clip);
}
