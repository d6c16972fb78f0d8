#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class ColorableLevelFrame;
class Image;
class LevelData;
class Text;

/// Explains the mouse's bonus. It lies over the start window, and starts the level in its place.
class BonusInfoWindow : public AbstractWindow {
    COMPONENT(BonusInfoWindow, AbstractWindow)
public:
    static BonusInfoWindow* Of(const LevelData* level, Callback<> play);

private:
    void Init(const LevelData* level, Callback<> play);

    Ref<Text> _title, _desc;
    Ref<ColorableLevelFrame> _frame;
    Ref<ButtonText> _btnPlay;
    Ref<Image> _image; ///< what a mouse race adds to the bonus
};
