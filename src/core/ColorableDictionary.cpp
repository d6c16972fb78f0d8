/*
 * Composes a picture's path from its name and a colour, and loads it at each call.
 */
#include "core/ColorableDictionary.h"

#include <string>

Picture ColorTemplateDictionary::operator[](FrameColor color) const {
    // Must follow the order of `FrameColor`, whose number is the index:
    // `PopupTop[FrameColor::Red]` loads "ui/popup_top_red".
    static constexpr const char* names[] = {"blue", "red", "purple", "pink", "violet", "brown"};
    return Picture::Load("ui/" + std::string(_name) + "_" + names[static_cast<int>(color)]);
}
