#pragma once

#include "core/ColorableDictionary.h"
#include "engine/draw/Material.h"
#include "ui/framework/controls/buttons/ButtonText.h"

class Image;
struct LeagueState;

/// The play button of the main tab. While the player gets double rewards, the button shines.
class StartLevelButton : public ButtonText {
    COMPONENT(StartLevelButton, ButtonText)
public:
    struct ButtonVisual {
        Picture ButtonBack;
        Material TextMaterial;
        Picture TimerBack;
        RECORD(ButtonVisual);
    };

    /// Sets the button's text and colour for this level. With `forceBlock`, and for a level that doesn't
    /// exist yet, the button is violet.
    void UpdateButtonVisual(int levelId, bool forceBlock);
    void UpdateButtonVisual(const LeagueState& league);
    void SetTextByLevel(int levelId, bool isBonus);
    void SetTextComingSoon();

protected:
    void OnAwake() override;

private:
    void SetLook(FrameColor color, bool isDifficult);
    void SetLabel(const std::string& label, bool wrap);
    void UpdateDoubleTimer();

    Ref<Image> _buttonBackground;
    std::vector<ButtonVisual> _visuals; ///< in the order of FrameColor
    Ref<Object> _doubleBaloon;
    Ref<Image> _doubleTimerBackground;
    Ref<Text> _doubleTimer;
    Ref<Object> _goldenFrame;
    Ref<Object> _frameEffect;

    bool _needDifficultyFrame = false;
    bool _needShowBaloon = true;
    Subscription _countdown;
};
