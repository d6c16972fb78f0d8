#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

class Button;
class ScrollRect;

/// The two arrow buttons beside a horizontal scroll area. Each is visible while there is more content on its
/// side, and scrolls by one step.
class ScrollBtnsController : public Component {
    COMPONENT(ScrollBtnsController, Component)
public:
    void OnCreated() override;
    /// Shows or hides the two buttons. With `isInit`, or if all content fits into the view, also scrolls the
    /// content to its left end.
    void UpdateButtons(bool isInit);
    void OnValueChange(Vector2) { UpdateButtons(false); }
    void OnLeftBtnClick();
    void OnRightBtnClick();

private:
    /// The content's x position when it is scrolled to its left end; `RightEnd` is the one at its right end.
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
