#pragma once

#include "engine/draw/Picture.h"

/// The colours of frames, panels and buttons, such as the frame of a window.
enum class FrameColor { Blue = 0, Red = 1, Purple = 2, Pink = 3, Violet = 4, Brown = 5 };

/// One picture in all colours of `FrameColor`.
class ColorTemplateDictionary {
public:
    explicit constexpr ColorTemplateDictionary(const char* name)
        : _name(name) {}

    Picture operator[](FrameColor color) const;

private:
    const char* _name;
};

/// Pictures that exist in each `FrameColor`. tools/make_frames.py draws them.
struct ColorableDictionary {
    ColorTemplateDictionary PopupTop{"popup_top"};
    ColorTemplateDictionary PopupBack{"popup_back"};
    ColorTemplateDictionary PopupFrame{"popup_frame"};
    ColorTemplateDictionary PopupPattern{"popup_pattern"};
    ColorTemplateDictionary PopupTooltip{"popup_tooltip"};
    ColorTemplateDictionary GameTop{"game_top"};
    ColorTemplateDictionary GameSettingsButton{"game_settings"};
};
