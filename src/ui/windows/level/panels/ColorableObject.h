#pragma once

#include "config/levels/LevelDifficulty.h"
#include "core/ColorableDictionary.h"
#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"

class Image;
class LevelData;
class Text;

/// The base of objects whose colour can show the difficulty of a level.
class ColorableObject : public Component {
    COMPONENT(ColorableObject, Component)

public:
    static FrameColor GetColorByDifficulty(LevelDifficulty difficulty);

    bool ColorSet() const { return _colorSet; }
    void SetByLevel(const LevelData* level);
    void SetByColor(FrameColor color);

    void OnStart() override;

protected:
    virtual void SetColor(FrameColor color) {}
    void TakeColorOfLevelInPlay();

private:
    bool ignoreAutoSet = false;
    bool _colorSet = false;
};

/// The coloured frame of a window. Its template is Kit/LevelFrame.
class ColorableLevelFrame final : public ColorableObject {
    COMPONENT(ColorableLevelFrame, ColorableObject)

    void SetColor(FrameColor color) override;

    Ref<Image> top;
    Ref<Image> back;
    Ref<Image> frame;
    Ref<Image> pattern;
    Ref<Text> title;
};

class ColorableLevelTooltip final : public ColorableObject {
    COMPONENT(ColorableLevelTooltip, ColorableObject)

    void SetColor(FrameColor color) override;

    Ref<Image> tooltip;
};

/// The panels above and below the board. They take the colour of the running level each time they are
/// activated.
class ColorableHud final : public ColorableObject {
    COMPONENT(ColorableHud, ColorableObject)

public:
    void OnEnabled() override { TakeColorOfLevelInPlay(); }

private:
    void SetColor(FrameColor color) override;

    Ref<Image> backgroundTop;
    Ref<Image> backgroundBot;
    Ref<Image> settingsButton;
};
