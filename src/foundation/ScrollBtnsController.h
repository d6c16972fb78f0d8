#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

class Button;
class ScrollRect;

/// The two arrows beside a scroll area that goes sideways. Each shows while there is more on its side, and
/// glides the content on by a step.
class ScrollBtnsController : public Component {
    COMPONENT(ScrollBtnsController, Component)
public:
    void OnCreated() override;
    /// With isInit the content also goes to its left end.
    void UpdateButtons(bool isInit);
    void OnValueChange(Vector2) { UpdateButtons(false); }
    void OnLeftBtnClick();
    void OnRightBtnClick();

private:
    /// The content's places at its two ends.
    float LeftEnd() const;
    float RightEnd() const;
    float Place() const;
    void Glide(float place);

    Ref<ScrollRect> _scrollRect;
    Ref<Button> _btnLeft;
    Ref<Button> _btnRight;
    float _offsetX = 400;
    Tween _tween;
};
