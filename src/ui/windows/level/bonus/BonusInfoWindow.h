#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class ColorableLevelFrame;
class Image;
class LevelData;
class Text;

/// Explains the mouse bonus: the bombs that a winning streak brings. Has a button that starts the level.
class BonusInfoWindow : public AbstractWindow {
    COMPONENT(BonusInfoWindow, AbstractWindow)
public:
    static BonusInfoWindow* Of(const LevelData* level, Callback<> play);

private:
    void Init(const LevelData* level, Callback<> play);

    Ref<Text> _title, _desc;
    Ref<ColorableLevelFrame> _frame;
    Ref<ButtonText> _btnPlay;
    Ref<Image> _image; ///< visible only during a mouse race
};
