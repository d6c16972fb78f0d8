/*
 * Turns a colour chip into a named palette tone and parses that name into a Color; kinds without a
 * case of their own keep the name "white".
 */
#include "gameplay/show/ChipColors.h"

#include "core/ChipType.h"

Color ChipColors::Light(ChipType color) {
    const char* name = "white";
    switch (color) {
    case ChipType::BLUE:
        name = "blueberry_light";
        break;
    case ChipType::GREEN:
        name = "mint_light";
        break;
    case ChipType::RED:
        name = "tomato_light";
        break;
    case ChipType::YELLOW:
        name = "honey_light";
        break;
    case ChipType::PINK:
        name = "pink_light";
        break;
    default:
        break;
    }
    Color light;
    Color::Parse(name, light);
    return light;
}
