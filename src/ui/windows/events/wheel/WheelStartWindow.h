#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Slider;
class Text;

/// Explains how the player earns a token for the wheel of fortune, and shows how far the next token is.
class WheelStartWindow final : public AbstractWindow {
    COMPONENT(WheelStartWindow, AbstractWindow)
public:
    static WheelStartWindow* Of();

private:
    void Init();
    void ShowProgress();
    void Play();

    Ref<ButtonText> _playButton;
    Ref<Slider> _slider;
    Ref<Text> _sliderText;
};
