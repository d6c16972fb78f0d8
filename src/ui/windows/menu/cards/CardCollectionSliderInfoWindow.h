#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class CardCollectionView;
class Slider;
class Text;

/// Explains how many badges the player gets for second copies of cards, and how many badges a golden card
/// costs.
class CardCollectionSliderInfoWindow final : public AbstractWindow {
    COMPONENT(CardCollectionSliderInfoWindow, AbstractWindow)

public:
    static CardCollectionSliderInfoWindow* Of();

private:
    void Init();
    void SetupSlider();

    Ref<Text> _title;
    Ref<CardCollectionView> _card5, _card1;
    Ref<Text> _step1, _step2;
    Ref<Slider> _slider;
    Ref<Text> _sliderText;
};
