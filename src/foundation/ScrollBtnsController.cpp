/*
 * Keeps two arrow buttons in step with a scroll area and glides its content when they are clicked.
 * Each change of the scroll position leads to UpdateButtons, which compares the content's place
 * with its two ends.
 */
#include "foundation/ScrollBtnsController.h"

#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollRect.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(ScrollBtnsController, FIELD(_scrollRect), FIELD(_btnLeft), FIELD(_btnRight),
                 FIELD(_offsetX));

void ScrollBtnsController::OnCreated() {
    _scrollRect->Changed.Add(this, &ScrollBtnsController::OnValueChange);
    _btnLeft->OnClick(this, &ScrollBtnsController::OnLeftBtnClick);
    _btnRight->OnClick(this, &ScrollBtnsController::OnRightBtnClick);
}

float ScrollBtnsController::LeftEnd() const {
    // The x position falls as the view moves right. Content 1000 wide in a view of 400 has its
    // left end at 500 and its right end at -100.
    return std::nearbyint(_scrollRect->Content()->Size().x * 0.5f);
}
float ScrollBtnsController::RightEnd() const {
    return LeftEnd() - (_scrollRect->Content()->Size().x - _scrollRect->Viewport()->Size().x);
}
float ScrollBtnsController::Place() const {
    return _scrollRect->Content()->AnchoredPosition().x;
}

void ScrollBtnsController::UpdateButtons(bool isInit) {
    Object* content = _scrollRect->Content();
    const bool scrolls = _scrollRect->Viewport()->Size().x < content->Size().x;
    // Rounded like the left end, so that a fraction of a unit does not keep a button visible.
    const float place = std::nearbyint(Place());
    _scrollRect->horizontal = scrolls;
    _btnLeft->Owner()->SetActive(scrolls && place < LeftEnd());
    _btnRight->Owner()->SetActive(scrolls && place > RightEnd());
    if (isInit || !scrolls) content->SetAnchoredPosition({LeftEnd(), content->AnchoredPosition().y});
}

void ScrollBtnsController::OnLeftBtnClick() {
    Glide(std::min(Place() + _offsetX, LeftEnd()));
}
void ScrollBtnsController::OnRightBtnClick() {
    Glide(std::max(Place() - _offsetX, RightEnd()));
}

void ScrollBtnsController::Glide(float place) {
    // An earlier glide must stop first, or two tweens would move the content at once.
    _tween.Kill();
    _tween = AnchoredMoveTween(_scrollRect->Content(), {place, 0}, 0.3f).OnlyX();
}
