#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Slider;
class Text;

/// Tells how a token for the wheel is earned, and how near the next one is.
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
