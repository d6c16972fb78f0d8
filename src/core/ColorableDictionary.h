#pragma once

#include "engine/draw/Picture.h"

/// The colours of frames. Levels of each difficulty have one of their own.
enum class FrameColor { Blue = 0, Red = 1, Purple = 2, Pink = 3, Violet = 4, Brown = 5 };

/// One part of a frame in all colours.
class ColorTemplateDictionary {
public:
    explicit constexpr ColorTemplateDictionary(const char* name)
        : _name(name) {}

    Picture operator[](FrameColor color) const;

private:
    const char* _name;
};

/// The parts of coloured frames: of windows, and of what stands around the board. tools/make_frames.py draws
/// them.
struct ColorableDictionary {
    ColorTemplateDictionary PopupTop{"popup_top"};
    ColorTemplateDictionary PopupBack{"popup_back"};
    ColorTemplateDictionary PopupFrame{"popup_frame"};
    ColorTemplateDictionary PopupPattern{"popup_pattern"};
    ColorTemplateDictionary PopupTooltip{"popup_tooltip"};
    ColorTemplateDictionary GameTop{"game_top"};
    ColorTemplateDictionary GameSettingsButton{"game_settings"};
};
